import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {RENTAL_STATUS} from '@/api/rules/rentalStatus'
import type {Rental} from '@/api-types/rentals'
import {ScreenFooter} from '@/components/ScreenFooter'
import {useNow} from '@/components/useNow'
import {Button} from '@/ui-kit/Button'

import {isQuick} from '../rentalRules'

const {ON_RENT} = RENTAL_STATUS

const StyledTextReason = styled(Text)`
  margin-bottom: ${({theme}) => theme.spacing.sm}px;
  text-align: center;
`

type Props = {rental: Rental; onStart: () => void; onEnd: () => void; onOffRent: () => void}

/** The button for the next step of a rental. Nothing is shown if the next step isn't up to the user. */
export function RentalFooter({rental, onStart, onEnd, onOffRent}: Props) {
  const now = useNow()
  const {rental_status_id, end_date} = rental
  if (rental_status_id === ON_RENT) {
    return (
      <ScreenFooter>
        {isQuick(rental) ? (
          <Button buttonType="negative" title="End Rental" onPress={onEnd} />
        ) : (
          <Button buttonType="negative" title="Off Rent" onPress={onOffRent} />
        )}
      </ScreenFooter>
    )
  }
  if (!isQuick(rental) || rental_status_id > ON_RENT) return null

  const isTooLate = Boolean(end_date) && Date.parse(end_date!) <= now
  return (
    <ScreenFooter>
      {isTooLate && (
        <StyledTextReason>Rental cannot be on-rented after end date has passed.</StyledTextReason>
      )}
      <Button buttonType="primary" title="Start Rental" disabled={isTooLate} onPress={onStart} />
    </ScreenFooter>
  )
}
