import {colors} from '@/ui-kit/colors'

/** The colour of the user's schedule, and of hours that are assigned to work. */
export const scheduleColor = '#253A7A'

/** The colours of a summary's bars, and of the table that explains them. White text is readable on each. */
export const hourColors = {
  regular: colors.$color_primary_blue,
  overtime: colors.$color_primary_red,
  assigned: scheduleColor,
  unassigned: colors.$color_gray_600,
}
