import {formatDuration, SHORT_UNITS} from './durations'

const [SECOND, MINUTE, HOUR] = [1000, 60_000, 3_600_000]

it.each([
  [0, '0 s'],
  [12 * MINUTE + 5 * SECOND, '12 m 5 s'],
  [1.5 * HOUR, '1 h 30 m'],
  [30 * HOUR + 5 * MINUTE, '30 h 5 m'],
  // Rounding up must not lead to "59 m 60 s" or "1 h 60 m".
  [HOUR - 1, '1 h'],
  [2 * HOUR - 10 * SECOND, '2 h'],
])('writes %i ms as %s', (milliseconds, text) => expect(formatDuration(milliseconds, SHORT_UNITS)).toBe(text))
