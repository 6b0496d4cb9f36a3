/** @jest-environment jsdom */
import {watchPull} from './watchPull'

const pulls: string[] = []
let scroller: HTMLElement
let row: HTMLElement
let stop: () => void

beforeEach(() => {
  pulls.length = 0
  document.body.innerHTML = '<div id="container"><div id="scroller"><button>Row</button><input /></div></div>'
  scroller = document.getElementById('scroller')!
  row = document.querySelector('button')!
  row.onclick = () => pulls.push('press')
  stop = watchPull(document.getElementById('container')!, {
    onPull: () => {},
    onRelease: distance => pulls.push(`pulled ${distance}`),
  })
})
afterEach(() => stop())

const mouse = (target: Element, type: string, x: number, y: number) =>
  target.dispatchEvent(
    new MouseEvent(type, {bubbles: true, cancelable: true, clientX: x, clientY: y, buttons: 1}),
  )

/** Drags the mouse along the points. At the end, it sends a click, as a browser does. */
function drag(target: Element, ...points: [x: number, y: number][]) {
  mouse(target, 'mousedown', 0, 0)
  for (const [x, y] of points) mouse(target, 'mousemove', x, y)
  mouse(target, 'mouseup', ...points[points.length - 1])
  mouse(target, 'click', ...points[points.length - 1])
}

it.each<[string, [number, number][], string[]]>([
  [
    'pulls when dragged down',
    [
      [0, 30],
      [2, 110],
    ],
    ['pulled 100'],
  ],
  [
    'shortens the pull when dragged down and up again',
    [
      [0, 110],
      [0, 5],
    ],
    ['pulled 1'],
  ],
  ['presses the row when dragged only a little', [[3, 4]], ['press']],
  [
    'does not pull when dragged sideways first',
    [
      [40, 5],
      [40, 200],
    ],
    ['press'],
  ],
  [
    'does not pull when dragged up first',
    [
      [0, -30],
      [0, 200],
    ],
    ['press'],
  ],
])('%s', (_, points, expected) => {
  drag(row, ...points)
  expect(pulls).toEqual(expected)
})

it('does not pull in a scrolled list or in a text field', () => {
  drag(document.querySelector('input')!, [0, 110])
  scroller.scrollTop = 50
  drag(row, [0, 110])
  expect(pulls).toEqual(['press'])
})

it('accepts the next press after a pull', () => {
  jest.useFakeTimers()
  drag(row, [0, 110])
  jest.runAllTimers()
  row.click()
  expect(pulls).toEqual(['pulled 100', 'press'])
  jest.useRealTimers()
})
