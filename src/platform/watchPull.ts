export type PullHandlers = {
  /** Called with the distance in points that the finger has moved down since the pull began. */
  onPull(distance: number): void
  onRelease(distance: number): void
}

/** A press that moves less than this is still a press. */
const SLOP = 10

/** Whether everything under the finger is scrolled to the top. Only then is a finger that moves down a pull. */
function isAtTop(target: Element | null, container: HTMLElement) {
  for (let node = target; node && node !== container; node = node.parentElement) {
    if (node.scrollTop > 0) return false
  }
  return true
}

/** Whether dragging the mouse here selects text, as in a text field or over a text that may be copied. */
const selectsText = (target: HTMLElement) =>
  target.closest('input, textarea, select, [contenteditable]') !== null ||
  getComputedStyle(target).userSelect === 'text'

/**
 * Reports when the user pulls down a list or scroll view that is already at its top, with a finger or the mouse.
 * Returns a function that stops this.
 */
export function watchPull(container: HTMLElement, {onPull, onRelease}: PullHandlers) {
  let start: {x: number; y: number} | undefined
  let distance = 0

  const begin = (x: number, y: number, target: EventTarget | null) => {
    distance = 0
    start = isAtTop(target as Element, container) ? {x, y} : undefined
  }
  const move = (x: number, y: number, event: Event) => {
    if (!start) return
    const [across, down] = [Math.abs(x - start.x), y - start.y]
    if (distance === 0) {
      if (Math.max(across, Math.abs(down)) < SLOP) return
      // The finger moves up or sideways, so this is not a pull, even if the finger moves down later.
      if (down < across) return void (start = undefined)
    }
    event.preventDefault()
    distance = Math.max(down - SLOP, 1)
    onPull(distance)
  }
  const end = () => {
    const pulled = start ? distance : 0
    start = undefined
    distance = 0
    if (pulled > 0) onRelease(pulled)
    return pulled > 0
  }

  const onTouchStart = ({touches, target}: TouchEvent) => {
    if (touches.length === 1) begin(touches[0].clientX, touches[0].clientY, target)
    else end()
  }
  const onTouchMove = (event: TouchEvent) => move(event.touches[0].clientX, event.touches[0].clientY, event)

  const onMouseMove = (event: MouseEvent) => {
    // The mouse button was released outside the window.
    if (event.buttons === 0) return void onMouseUp()
    move(event.clientX, event.clientY, event)
  }
  const onMouseUp = () => {
    window.removeEventListener('mousemove', onMouseMove)
    window.removeEventListener('mouseup', onMouseUp)
    window.removeEventListener('selectstart', preventDefault)
    if (!end()) return
    // After the drag, the browser sends a click, which would press the row below. Ignore that click.
    window.addEventListener('click', swallow, {capture: true, once: true})
    setTimeout(() => window.removeEventListener('click', swallow, {capture: true}))
  }
  const onMouseDown = (event: MouseEvent) => {
    if (event.button !== 0 || selectsText(event.target as HTMLElement)) return
    begin(event.clientX, event.clientY, event.target)
    if (!start) return
    window.addEventListener('mousemove', onMouseMove)
    window.addEventListener('mouseup', onMouseUp)
    window.addEventListener('selectstart', preventDefault)
  }

  container.addEventListener('touchstart', onTouchStart, {passive: true})
  container.addEventListener('touchmove', onTouchMove, {passive: false})
  container.addEventListener('touchend', end)
  container.addEventListener('touchcancel', end)
  container.addEventListener('mousedown', onMouseDown)
  container.addEventListener('dragstart', preventDefault)
  return () => {
    onMouseUp()
    container.removeEventListener('touchstart', onTouchStart)
    container.removeEventListener('touchmove', onTouchMove)
    container.removeEventListener('touchend', end)
    container.removeEventListener('touchcancel', end)
    container.removeEventListener('mousedown', onMouseDown)
    container.removeEventListener('dragstart', preventDefault)
  }
}

const preventDefault = (event: Event) => event.preventDefault()

const swallow = (event: Event) => {
  event.preventDefault()
  event.stopPropagation()
}
