/** The style for a page's content. On a tablet, it is a column in the middle, because wider lines are hard to read. */
export const COLUMN = {alignSelf: 'center', width: '100%', maxWidth: 720} as const

/** Like `COLUMN`, for content whose parent already has the page's padding of 16 on both sides. */
export const PADDED_COLUMN = {...COLUMN, maxWidth: COLUMN.maxWidth - 2 * 16} as const
