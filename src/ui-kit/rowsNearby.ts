/**
 * For lists that may be long: they draw three screens of rows to either side of the one that is seen, where React Native
 * would draw ten. A cheap phone draws these for a second, and all of them again at each press on one.
 */
export const ROWS_NEARBY = {windowSize: 7}
