import {getEndOfDay} from '../dates'
import {useUserEntries} from '../queries/userEntries'

/** The user's time on and off the clock in the day that begins at this instant, be it 23 or 25 hours long. */
export const useDayEntries = (startDate: string) =>
  useUserEntries({
    startDate,
    endDate: getEndOfDay(startDate).toISOString(),
    isFetchingAllEventTypes: true,
  })
