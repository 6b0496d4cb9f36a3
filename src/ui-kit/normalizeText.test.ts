import {textScale} from './normalizeText'

it.each([
  // pixel ratio, width, height, scale
  [1.5, 1024, 768, 1],
  [2, 359, 800, 0.95],
  [2, 360, 666, 1],
  [2.625, 411, 667, 1.15],
  [2.625, 411, 735, 1.15],
  [2.625, 411, 843, 1.25],
  [3, 360, 800, 1],
  [3, 390, 640, 1.15],
  [3, 390, 700, 1.2],
  [3, 390, 844, 1.27],
  [3.5, 360, 800, 1],
  [3.5, 412, 640, 1.2],
  [4, 412, 700, 1.25],
  [3.5, 412, 915, 1.4],
])('with a pixel ratio of %s and a screen of %s by %s, scales text by %s', (ratio, width, height, scale) => {
  expect(textScale(ratio, width, height)).toBe(scale)
})
