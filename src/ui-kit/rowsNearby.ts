/**
 * For lists that may be long. They render three screens of rows above and below the visible one, while React Native's
 * default is ten. On a cheap phone ten screens take a second, and each press on a row renders them again.
 */
export const ROWS_NEARBY = {windowSize: 7}
