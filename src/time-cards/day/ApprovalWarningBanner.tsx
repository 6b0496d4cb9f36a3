type Props = {
  /** The day as the calendar writes it. */
  startDate?: string | null
}

export const ApprovalWarningBanner = (_: Props) => null
