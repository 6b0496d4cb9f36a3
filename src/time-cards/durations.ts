/** The texts after the numbers of hours, minutes and seconds. */
type Units = readonly [hours: string, minutes: string, seconds: string]

export const LONG_UNITS: Units = ['hr', 'min', 'sec']
export const SHORT_UNITS: Units = ['h', 'm', 's']

/** Writes "4 hr 30 min", or "12 min 5 sec" for less than an hour. There are no days: 30 hours are "30 hr". */
export function formatDuration(milliseconds: number, [hours, minutes, seconds] = LONG_UNITS) {
  const totalSeconds = Math.round(milliseconds / 1000)
  const totalMinutes = Math.round(totalSeconds / 60)
  const parts: [number, string][] =
    totalSeconds < 3600
      ? [
          [Math.floor(totalSeconds / 60), minutes],
          [totalSeconds % 60, seconds],
        ]
      : [
          [Math.floor(totalMinutes / 60), hours],
          [totalMinutes % 60, minutes],
        ]
  const texts = parts.filter(([count]) => count > 0).map(([count, unit]) => `${count} ${unit}`)
  return texts.join(' ') || `0 ${seconds}`
}
