import {ONE_DAY_IN_MILLISECONDS} from '../dates'
import {useUserEntries} from '../queries/userEntries'

/** The user's time on and off the clock in the day that begins at this instant. */
export const useDayEntries = (startDate: string) =>
  useUserEntries({
    startDate,
    endDate: new Date(Date.parse(startDate) + ONE_DAY_IN_MILLISECONDS - 1).toISOString(),
    isFetchingAllEventTypes: true,
  })
