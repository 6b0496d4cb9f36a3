import {AppState} from 'react-native'

const YEAR_MS = 31_556_952_000

/** Asks for the offsets of 40 old dates. The engine remembers only 32, so it asks the phone again about all others. */
function forgetOffsets() {
  for (let year = 0; year < 40; year++) new Date(year * YEAR_MS).getTimezoneOffset()
}

/**
 * Makes dates follow the phone into another time zone. Without this, the JavaScript engine of phones keeps the old zone
 * for the dates that it has met. The phone's own date pickers show the new one, so a picked time would be saved wrong.
 */
export function followTimeZone() {
  // During a journey, the app goes to the background at least once.
  AppState.addEventListener('change', forgetOffsets)
}
