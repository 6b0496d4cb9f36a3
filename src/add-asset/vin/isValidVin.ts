const LENGTH = 17
const CHECK_DIGIT_AT = 8

const VALUES: Record<string, number> = {
  ...Object.fromEntries([...'0123456789'].map(digit => [digit, Number(digit)])),
  ...{A: 1, B: 2, C: 3, D: 4, E: 5, F: 6, G: 7, H: 8},
  ...{J: 1, K: 2, L: 3, M: 4, N: 5, P: 7, R: 9},
  ...{S: 2, T: 3, U: 4, V: 5, W: 6, X: 7, Y: 8, Z: 9},
}
const WEIGHTS = [8, 7, 6, 5, 4, 3, 2, 10, 0, 9, 8, 7, 6, 5, 4, 3, 2]

/**
 * Whether the camera has read a VIN correctly. American VINs contain a check digit. Other VINs have none, so a misread
 * one would not be noticed: users must type such VINs.
 */
export function isValidVin(text: string) {
  const characters = [...text.toUpperCase()]
  if (characters.length !== LENGTH || characters.some(character => !(character in VALUES))) return false
  const rest = characters.reduce((sum, character, place) => sum + VALUES[character] * WEIGHTS[place], 0) % 11
  return characters[CHECK_DIGIT_AT] === (rest === 10 ? 'X' : String(rest))
}
