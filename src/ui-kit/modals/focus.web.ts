import type {View} from 'react-native'

// No text fields: a phone's keyboard would open.
const PRESSABLE =
  ':is(button, a[href], [tabindex="0"]):not(:disabled, [aria-disabled="true"], [inert], [inert] *)'

type Place = {parent: Element; index: number}

/** What comes next after an element that has gone from this place, or else the last before it. */
function findHeir({parent, index}: Place) {
  const pressables = Array.from(parent.querySelectorAll<HTMLElement>(PRESSABLE))
  const next = parent.children[index]
  const isBefore = (element: Element) =>
    !next || Boolean(next.compareDocumentPosition(element) & Node.DOCUMENT_POSITION_PRECEDING)
  return pressables.find(element => !isBefore(element)) ?? pressables.at(-1)
}

/** Remembers an element and its place. The answer gives the focus to it, or to what is there by then. */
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

/** A browser tells where the focus is. */
export const notePress = (_event?: unknown) => {}

/** Remembers where the focus is. The answer gives it back. */
export const holdFocus = () => rememberPlace(document.activeElement)

/** Moves the focus to this view, unless it is already on something near it. */
export function moveFocusTo(view: View) {
  const element = view as unknown as HTMLElement
  if (!element.parentElement?.contains(document.activeElement)) element.focus({preventScroll: true})
}

const HEADING = '[role="heading"]:not([inert] *)'

/** Lets whoever can't see a new screen hear which one it is, unless something on it has the focus. */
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
 * Gives the focus to a screen that has just opened, or `goOn` gives it back. The answer is for the moment at which
 * another screen covers this one, and yields how to go on here.
 */
export function enterScreen(goOn?: () => void) {
  let last: Element | undefined
  const remember = ({target}: FocusEvent) => {
    if (target instanceof Element) last = target
  }
  document.addEventListener('focusin', remember)
  // Once the screen before has remembered its own place.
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
 * A row that is pressed may be replaced or taken away, and the focus with it. Whoever uses the keyboard goes on from
 * there, not from the top of the page. The answer ends that.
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
