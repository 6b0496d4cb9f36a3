/** The user's schedule, and hours that are assigned to work. */
export const scheduleColor = '#253A7A'
