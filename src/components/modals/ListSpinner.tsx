import {CentredSpinner} from '@/ui-kit/CentredSpinner'
import {colors} from '@/ui-kit/colors'

/** Stands over a list that is being loaded. What the list holds already can be read and pressed. */
export const ListSpinner = () => (
  <CentredSpinner size="large" color={colors.orange} accessibilityLabel="Loading" />
)
