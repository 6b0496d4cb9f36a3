/** The content of a page. On a tablet it stands in the middle: wider lines are hard to follow. */
export const COLUMN = {alignSelf: 'center', width: '100%', maxWidth: 720} as const

/** The same lines where the padding belongs to the frame around the column. */
export const PADDED_COLUMN = {...COLUMN, maxWidth: COLUMN.maxWidth - 2 * 16} as const
