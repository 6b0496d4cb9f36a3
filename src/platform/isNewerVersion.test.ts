import {isNewerVersion} from './isNewerVersion'

it.each([
  ['1.10.0', '1.9.9', true],
  ['1.9.9', '1.10.0', false],
  ['2.0', '1.9.9', true],
  ['1.2', '1.2.0', false],
  ['1.2.0.1', '1.2', true],
  ['1.2', '1.2.1', false],
])('checks if version %s is newer than the installed version %s: %s', (version, installed, isNewer) => {
  expect(isNewerVersion(version, installed)).toBe(isNewer)
})
