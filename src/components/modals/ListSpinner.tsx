import {CentredSpinner} from '@/ui-kit/CentredSpinner'
import {colors} from '@/ui-kit/colors'

/** A spinner over a list that is loading. Rows that are already there can be read and pressed. */
export const ListSpinner = () => (
  <CentredSpinner size="large" color={colors.orange} accessibilityLabel="Loading" />
)
