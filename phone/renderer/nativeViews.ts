import type {Device, Region} from '../device'
import type {Renderer} from './createRenderer'
import type {Family} from './shadowTree'

export const KEYBOARD_HEIGHT = 300

/** Commands that only change the look of a view. They have no effect here. */
const LOOKS = ['hotspotUpdate', 'redraw', 'setPressed']

/** Limits a scroll position to the size of the content. */
const within = (offset: number, end: number) => Math.max(0, Math.min(offset, end))

/** Simulates native views: text fields open the keyboard, lists scroll, and maps report their region. */
export function followNativeViews(renderer: Renderer, device: Device) {
  const {emit} = renderer
  const {kind, size, tell, report} = device

  function showKeyboard(family: Family, isShown: boolean) {
    emit(family, isShown ? 'topFocus' : 'topBlur')
    const height = isShown ? KEYBOARD_HEIGHT : 0
    const at = {screenX: 0, screenY: size.height - height, width: size.width, height}
    const event = {startCoordinates: at, endCoordinates: at, duration: 250, easing: 'keyboard'}
    if (kind === 'ios') tell(isShown ? 'keyboardWillShow' : 'keyboardWillHide', event)
    if (kind === 'ios') tell('keyboardWillChangeFrame', event)
    tell(isShown ? 'keyboardDidShow' : 'keyboardDidHide', event)
  }

  function scrollTo(family: Family, [x, y]: [x: number, y: number]) {
    const content = family.node.children[0].family.frame
    family.scrolled = {
      x: within(x, content.width - family.frame.width),
      y: within(y, content.height - family.frame.height),
    }
    emit(family, 'topScroll', {
      contentOffset: {...family.scrolled},
      contentSize: content,
      contentInset: {top: 0, left: 0, bottom: 0, right: 0},
      layoutMeasurement: family.frame,
      zoomScale: 1,
    })
  }

  function showRegion(map: Family, region: Region) {
    device.region = region
    emit(map, 'topRegionChangeComplete', {region, continuous: false, isGesture: false})
  }

  renderer.onAppear = family => {
    if (family.viewName !== 'RNMapsMapView') return
    emit(family, 'topMapReady')
    showRegion(family, device.region)
  }
  renderer.onCommand = (family, command, values) => {
    if (command === 'focus' || command === 'blur') showKeyboard(family, command === 'focus')
    else if (command === 'scrollTo') scrollTo(family, values as [number, number])
    else if (command === 'scrollToEnd') scrollTo(family, [Infinity, Infinity])
    else if (command === 'animateToRegion') showRegion(family, JSON.parse(values[0]))
    else if (!LOOKS.includes(command)) report(`${family.viewName} has no fake of its command ${command}`)
  }
  return {showKeyboard}
}
