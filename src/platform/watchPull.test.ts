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
    'down',
    [
      [0, 30],
      [2, 110],
    ],
    ['pulled 100'],
  ],
  [
    'down and back up',
    [
      [0, 110],
      [0, 5],
    ],
    ['pulled 1'],
  ],
  ['hardly', [[3, 4]], ['press']],
  [
    'sideways, then down',
    [
      [40, 5],
      [40, 200],
    ],
    ['press'],
  ],
  [
    'up, then down',
    [
      [0, -30],
      [0, 200],
    ],
    ['press'],
  ],
])('a drag that goes %s', (_, points, expected) => {
  drag(row, ...points)
  expect(pulls).toEqual(expected)
})

it('leaves a scrolled list and a text field alone', () => {
  drag(document.querySelector('input')!, [0, 110])
  scroller.scrollTop = 50
  drag(row, [0, 110])
  expect(pulls).toEqual(['press'])
})

it('lets the press after a pull through', () => {
  jest.useFakeTimers()
  drag(row, [0, 110])
  jest.runAllTimers()
  row.click()
  expect(pulls).toEqual(['pulled 100', 'press'])
  jest.useRealTimers()
})
