import {StyleSheet, Text, View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {fetchRentalAgreementUrl} from '@/api/thunks/rentals'
import type {Rental} from '@/api-types/rentals'
import {useAppDispatch} from '@/store/hooks'
import {Card} from '@/ui-kit/Card'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'
import {formatCurrency} from '@/utils/money'

/** The card with the rates of a rental, and a link to its agreement. */
export function RatesCard({rental}: {rental: Rental}) {
  const dispatch = useAppDispatch()
  const {rental_id, order, price_per_hour, price_per_day, price_per_week, price_per_month} = rental
  const openAgreement =
    order?.order_id &&
    (() => {
      AnalyticsEventCatalog.events.rentals.touchViewRentalAgreement({rental_id})
      dispatch(fetchRentalAgreementUrl(order.order_id))
    })
  return (
    <Card isInColumn>
      <Card.Header
        title="Rates"
        rightActionText={openAgreement ? 'View Rental Agreement' : undefined}
        rightActionOnPress={openAgreement || undefined}
      />
      <View style={layout.rates}>
        <Rate label="Hour" value={price_per_hour} />
        <Rate label="Day" value={price_per_day} />
        <Rate label="Week" value={price_per_week} />
        <Rate label="Month" value={price_per_month} />
      </View>
    </Card>
  )
}

function Rate({label, value}: {label: string; value?: number | null}) {
  const styles = useStyles()
  return (
    <View style={layout.rate} accessible accessibilityLabel={`${label}: ${formatRate(value)}`}>
      <Text style={styles.label}>{label}</Text>
      <Text style={styles.value}>{formatRate(value)}</Text>
    </View>
  )
}

const formatRate = (value?: number | null) => (value ? formatCurrency(value, 0) : '--')

const layout = StyleSheet.create({
  // A price that is cut off looks like a lower price. So prices that don't fit go onto the next line.
  rates: {flexDirection: 'row', flexWrap: 'wrap', gap: 8, padding: 15},
  rate: {flexGrow: 1, gap: 4},
})

const useStyles = surfaceStyles(colors => ({
  label: {...typography.textXS, color: colors.subtitle},
  value: {...typography.textM, ...typography.semiBold, color: colors.text},
}))
