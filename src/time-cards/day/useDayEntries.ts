import {getEndOfDay} from '../dates'
import {useUserEntries} from '../queries/userEntries'

/** Loads the user's time on and off the clock, for the day that begins at `startDate`. Some have 23 or 25 hours. */
export const useDayEntries = (startDate: string) =>
  useUserEntries({
    startDate,
    endDate: getEndOfDay(startDate).toISOString(),
    isFetchingAllEventTypes: true,
  })
