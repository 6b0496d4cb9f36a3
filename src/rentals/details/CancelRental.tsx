import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {cancelRental} from '@/api/thunks/rentals'
import {useAppDispatch} from '@/store/hooks'
import {FieldSheet} from '@/work-orders/details/details-card/FieldSheet'
import {type FieldEditor, useFieldEditor} from '@/work-orders/details/details-card/useFieldEditor'

const StyledTextQuestion = styled(Text)`
  padding: ${({theme}) => theme.spacing.lg}px;
  text-align: center;
`

export function useCancelRental(rentalId: number) {
  const dispatch = useAppDispatch()
  return useFieldEditor((_isSure: true) => {
    AnalyticsEventCatalog.events.rentals.touchConfirmCancelRental({rental_id: rentalId})
    return dispatch(cancelRental(rentalId))
  })
}

type Props = {rentalId: number; editor: FieldEditor<true>}

/** Asks the user before a quick rental is cancelled. */
export const CancelRental = ({rentalId, editor}: Props) => (
  <FieldSheet title={`Rental #${rentalId}`} saveTitle="Cancel Rental" isDestructive editor={editor} value>
    <StyledTextQuestion variant="bodyLarge">Are you sure?</StyledTextQuestion>
  </FieldSheet>
)
