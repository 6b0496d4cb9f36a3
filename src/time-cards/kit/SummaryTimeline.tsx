type Props = {
  /** Each of the whole width, from 0 to 100. */
  regularPercentage: number
  overtimePercentage: number
  assignedPercentage: number
  unassignedPercentage: number
  size?: 'small' | 'large'
  isLoading?: boolean
}

export const SummaryTimeline = (_: Props) => null
