import type {View} from 'react-native'

// The elements that can get the focus. Text fields are left out, because a phone would open its keyboard.
const PRESSABLE =
  ':is(button, a[href], [tabindex="0"]):not(:disabled, [aria-disabled="true"], [inert], [inert] *)'

type Place = {parent: Element; index: number}

/** Finds the next element after this place, or else the last element before it. The place's own element has gone. */
function findHeir({parent, index}: Place) {
  const pressables = Array.from(parent.querySelectorAll<HTMLElement>(PRESSABLE))
  const next = parent.children[index]
  const isBefore = (element: Element) =>
    !next || Boolean(next.compareDocumentPosition(element) & Node.DOCUMENT_POSITION_PRECEDING)
  return pressables.find(element => !isBefore(element)) ?? pressables.at(-1)
}

/**
 * Remembers an element and its place. Returns a function that gives the focus to the element. If the element has gone
 * by then, an element near its place gets the focus.
 */
function rememberPlace(element: Element | null) {
  const places: Place[] = []
  for (let child = element; child?.parentElement; child = child.parentElement) {
    const {parentElement: parent} = child
    places.push({parent, index: Array.from(parent.children).indexOf(child)})
  }
  const give = (target: Element) => (target as HTMLElement).focus({preventScroll: true})
  return () => {
    if (element?.isConnected) return give(element)
    for (const place of places) {
      const heir = place.parent.isConnected && findHeir(place)
      if (heir) return give(heir)
    }
  }
}

/** Does nothing, because a browser tells where the focus is. */
export const notePress = (_event?: unknown) => {}

/** Remembers where the focus is. Returns a function that gives the focus back. */
export const holdFocus = () => rememberPlace(document.activeElement)

/** Moves the focus to this view, unless the view's parent already contains the focus. */
export function moveFocusTo(view: View) {
  const element = view as unknown as HTMLElement
  if (!element.parentElement?.contains(document.activeElement)) element.focus({preventScroll: true})
}

export const moveFocusToMenu = moveFocusTo

const HEADING = '[role="heading"]:not([inert] *)'

/**
 * Moves the focus to the heading of a new screen, so that screen readers say which screen it is. Does nothing if a
 * visible element already has the focus.
 */
function startAtHeading() {
  const {activeElement, body} = document
  if (activeElement !== body && activeElement?.checkVisibility()) return
  const headings = Array.from(document.querySelectorAll<HTMLElement>(HEADING))
  const heading = headings.find(one => one.checkVisibility())
  if (!heading) return
  heading.tabIndex = -1
  heading.focus({preventScroll: true})
}

/**
 * Gives the focus to a screen that is now shown. If the screen was shown before, pass `goOn`: it gives the focus back
 * to its old place. Call the returned function when another screen covers this one. It returns the next `goOn`.
 */
export function enterScreen(goOn?: () => void) {
  let last: Element | undefined
  const remember = ({target}: FocusEvent) => {
    if (target instanceof Element) last = target
  }
  document.addEventListener('focusin', remember)
  // Wait until the previous screen has remembered its own focus.
  const timer = setTimeout(() => {
    goOn?.()
    startAtHeading()
  })
  return () => {
    clearTimeout(timer)
    document.removeEventListener('focusin', remember)
    return last && rememberPlace(last)
  }
}

/**
 * Keeps keyboard users near their place when the element with the focus disappears, for example after a press on a row.
 * Otherwise they would start again at the top of the page. Returns a function that stops this.
 */
export function handFocusOn() {
  let focused: Element | undefined
  let handOn = () => {}
  const remember = ({target}: FocusEvent) => {
    focused = target instanceof Element && target.matches(':focus-visible') ? target : undefined
    if (focused) handOn = rememberPlace(focused)
  }
  const changes = new MutationObserver(() => {
    if (!focused || focused.isConnected) return
    focused = undefined
    if (document.activeElement === document.body) handOn()
  })
  document.addEventListener('focusin', remember)
  changes.observe(document.body, {childList: true, subtree: true})
  return () => {
    document.removeEventListener('focusin', remember)
    changes.disconnect()
  }
}
