import {formatDay, getDateFromISO8601Day, isDateToday, TODAY_DISPLAY} from '../dates'

function dayText(day: string) {
  const date = getDateFromISO8601Day(day)
  return isDateToday(date) ? TODAY_DISPLAY : formatDay(date)
}

/** "12/15/26 - Today" */
export const formatPeriod = ({start_date, end_date}: {start_date: string; end_date: string}) =>
  `${dayText(start_date)} - ${dayText(end_date)}`
