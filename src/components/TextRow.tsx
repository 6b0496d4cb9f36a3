import {LoadingRow, SIZES as ROW_SIZES} from '@/ui-kit/LoadingRow'

export const SIZES = {small: ROW_SIZES.SMALL, large: ROW_SIZES.LARGE, full: ROW_SIZES.FULL}

/** A placeholder for a line of text in a list that is still loading. */
export function TextRow({size = 'large', height}: {size?: keyof typeof SIZES; height?: number}) {
  const line = {...SIZES[size], marginVertical: 5}
  return <LoadingRow width={line} height={height} />
}
