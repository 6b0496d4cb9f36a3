import {CurrentPayPeriod} from './CurrentPayPeriod'
import {PayPeriodSummaries} from './PayPeriodSummaries'

/** The user's own time cards: the current pay period, and all earlier ones. */
export const AllPayPeriods = () => <PayPeriodSummaries header={<CurrentPayPeriod />} />
