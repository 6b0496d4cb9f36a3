import {colors} from '@/ui-kit/colors'

/** The user's schedule, and hours that are assigned to work. */
export const scheduleColor = '#253A7A'

/** The bars of a summary, and the table that explains them. White can be read on each. */
export const hourColors = {
  regular: colors.$color_primary_blue,
  overtime: colors.$color_primary_red,
  assigned: scheduleColor,
  unassigned: colors.$color_gray_600,
}
