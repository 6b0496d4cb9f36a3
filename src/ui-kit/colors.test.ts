import {hexToRgba} from './colors'

it.each([
  ['#454951', 0.9, 'rgba( 69, 73, 81, 0.9 )'],
  ['#abc', undefined, 'rgba( 170, 187, 204, 1 )'],
  ['0197F6', 1, 'rgba( 1, 151, 246, 1 )'],
  ['rgba(0,110,243,1)', 0.5, 'rgba( 0, 0, 0, 0.5 )'],
  ['#12345', 0.5, 'rgba( 0, 0, 0, 0.5 )'],
])('converts %s with opacity %s to %s', (hex, opacity, rgba) => {
  expect(hexToRgba(hex, opacity)).toBe(rgba)
})
