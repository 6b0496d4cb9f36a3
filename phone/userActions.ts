import {setTimeout as wait} from 'node:timers/promises'

import type {App} from './phone'
import {KEYBOARD_HEIGHT} from './renderer/nativeViews'
import {type Family, frameOf, measuredFrameOf, NOWHERE, type ShadowNode, textOf} from './renderer/shadowTree'

/** An element on the screen, by the name that a screen reader reads, or by its test id. */
type Target = string | RegExp | {id: string | RegExp}

const PATIENCE_MS = 10_000
/** The duration of a press, and the shortest pause between two presses. Real fingers are not faster. */
const MOVES_WITHIN_MS = 20
const GLYPHS = /[\ue000-\uf8ff]/g

export type UserActions = ReturnType<typeof createUserActions>

/** Returns the actions of a user: find something on the screen, press it, type. */
export function createUserActions({device, renderer, showKeyboard}: App) {
  const {emit, roots} = renderer
  const isIPhone = device.kind === 'ios'

  /**
   * Returns all visible elements from bottom to top, and whether they can be pressed. Doesn't check whether something
   * covers them or whether they lie outside the window: the browser tests do this.
   */
  function listVisible() {
    const seen: {node: ShadowNode; takesPresses: boolean}[] = []
    const inPortals: ShadowNode[] = []
    function visit(node: ShadowNode, isVisible = true, takesPresses = true) {
      const {accessibilityState, hostName, pointerEvents} = node.props
      if (hostName) return void inPortals.push(...node.children)
      isVisible &&= !isHidden(node)
      takesPresses &&= pointerEvents !== 'none' && !accessibilityState?.disabled
      if (isVisible) seen.push({node, takesPresses})
      childrenOf(node).forEach(child => visit(child, isVisible, takesPresses && pointerEvents !== 'box-only'))
    }
    for (const node of [...roots.values()].flat()) visit(node)
    // The content of portals lies above everything else.
    while (inPortals.length > 0) visit(inPortals.shift()!)
    return seen
  }

  const find = (target: Target) => listVisible().filter(({node}) => is(node, target))

  async function until<Found>(what: string, search: () => Found) {
    for (const end = Date.now() + PATIENCE_MS; Date.now() < end; await wait(MOVES_WITHIN_MS)) {
      const found = search()
      if (found) return found
    }
    const texts = listVisible().filter(({node}) => node.family.viewName === 'RCTText')
    throw new Error(
      `Waited in vain for ${what}. On the screen: ${texts.map(({node}) => textOf(node)).join(' · ')}`,
    )
  }

  /**
   * Waits until the target is on the screen, and returns it. If several elements match, returns the topmost one, but
   * prefers a button to its text.
   */
  async function see(target: Target, isToBePressed = false) {
    const found = await until(describe(target), () => {
      const all = find(target).filter(
        ({node, takesPresses}) => !isToBePressed || (takesPresses && node.family.frame !== NOWHERE),
      )
      return all.findLast(({node}) => node.props.accessible) ?? all.at(-1)
    })
    return found!.node.family
  }

  function touch(family: Family, type: 'topTouchStart' | 'topTouchEnd') {
    const {x, y, width, height} = frameOf(family)
    const at = {pageX: x + width / 2, pageY: y + height / 2, timestamp: Date.now()}
    const finger = {identifier: 1, target: family.tag, ...at}
    const touches = type === 'topTouchStart' ? [finger] : []
    emit(family, type, {...finger, touches, targetTouches: touches, changedTouches: [finger]}, true)
  }

  return {
    until,
    see,
    gone: (target: Target) => until(`the end of ${describe(target)}`, () => find(target).length === 0),

    async press(target: Target) {
      await wait(MOVES_WITHIN_MS)
      const family = await see(target, true)
      // Fingers always move a little. If the app measures the button elsewhere, it takes this for leaving the button.
      await until(`${describe(target)} where the app measures it`, () => {
        const distance = frameOf(family).y - measuredFrameOf(family).y
        return Math.abs(distance) < family.frame.height / 2
      })
      touch(family, 'topTouchStart')
      await wait(MOVES_WITHIN_MS)
      touch(family, 'topTouchEnd')
    },

    /** Presses the middle of a marker. Fails if the map doesn't react to fingers at this point. */
    async pressMarker(target: Target) {
      const marker = await see(target, true)
      const {width, height} = marker.frame
      const area = isIPhone ? firstViewOf(marker.node).frame : marker.frame
      if (width / 2 > area.width || height / 2 > area.height)
        throw new Error(`${describe(target)} answers only within ${area.width} x ${area.height} points`)
      emit(marker, 'topPress', {action: 'marker-press'})
    },

    async type(target: Target, text: string) {
      const field = await see(target, true)
      showKeyboard(field, true)
      // Android itself scrolls the field into view. On iPhones, the app must do this.
      if (isIPhone)
        await until(`${describe(target)} above the keyboard`, () => {
          const end = endOf(field)
          return end <= device.size.height - KEYBOARD_HEIGHT && !isCutOff(field, end)
        })
      emit(field, 'topChange', {text, eventCount: ++field.typings})
      emit(field, 'topEndEditing', {text})
      showKeyboard(field, false)
    },

    /** Chooses a day and then a time. iPhones show one picker after the other, Android shows two dialogs. */
    async pickDayAndTime(date: Date) {
      for (const what of ['day', 'time']) {
        if (isIPhone) {
          const picker = await until(`a picker for the ${what}`, () =>
            listVisible().find(({node}) => node.family.viewName === 'RNDateTimePicker'),
          )
          const day = new Date(date)
          day.setHours(0)
          emit(picker!.node.family, 'topChange', {timestamp: Number(what === 'day' ? day : date)})
          emit(picker!.node.family, 'topPickerDismiss', {}, true)
          await wait(MOVES_WITHIN_MS)
        } else {
          const answer = await until(`a dialog for the ${what}`, () => device.dateDialogs.shift())
          answer!(date)
        }
      }
    },
  }
}

/** Returns the lower edge of a view on the screen. */
function endOf(family: Family) {
  const {y, height} = frameOf(family)
  return y + height
}

/** Whether a view around this one is too small to show it. */
const isCutOff = ({parent}: Family, end: number): boolean =>
  parent !== undefined &&
  !parent.node.props.hostName &&
  ((parent.node.props.overflow === 'hidden' && endOf(parent) < end) || isCutOff(parent, end))

const describe = (target: Target) => String(typeof target === 'object' && 'id' in target ? target.id : target)

function is(node: ShadowNode, target: Target) {
  if (typeof target === 'object' && 'id' in target) return isLike(node.props.testID, target.id)
  const hasName = node.props.accessible || /RCTText|TextInput/.test(node.family.viewName)
  return hasName && isLike(nameOf(node), target)
}

const isLike = (text = '', wanted: string | RegExp) =>
  wanted instanceof RegExp ? wanted.test(text) : text === wanted

const nameOf = (node: ShadowNode): string =>
  node.props.accessibilityLabel ?? node.props.placeholder ?? textsIn(node).join(' ')

const textsIn = (node: ShadowNode): string[] =>
  node.family.viewName === 'RCTText'
    ? [textOf(node).replace(GLYPHS, '').trim()].filter(Boolean)
    : node.children.flatMap(textsIn)

const isHidden = ({props}: ShadowNode) =>
  props.display === 'none' ||
  props.opacity === 0 ||
  props['aria-hidden'] ||
  props.accessibilityElementsHidden ||
  props.importantForAccessibility === 'no-hide-descendants'

/** Returns the visible children of a node. In a stack of screens, only the top screen is visible. */
const childrenOf = ({family, children}: ShadowNode) =>
  family.viewName === 'RNSScreenStack'
    ? children.filter(child => child.family.viewName.endsWith('Screen')).slice(-1)
    : children

/** With one of these props, a plain `View` gets a native view. A `View` that is only used for layout gets none. */
const MAKES_A_VIEW = ['accessible', 'backgroundColor', 'nativeID', 'opacity', 'testID', 'transform', 'zIndex']

/** Returns the first native view in a marker. On iPhones, the map reacts to fingers only within its size. */
function firstViewOf({children: [{family, props}]}: ShadowNode): Family {
  const isView =
    family.viewName !== 'RCTView' || props.collapsable === false || MAKES_A_VIEW.some(name => name in props)
  return isView ? family : firstViewOf(family.node)
}
