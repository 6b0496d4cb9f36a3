import {CurrentPayPeriod} from './CurrentPayPeriod'
import {PayPeriodSummaries} from './PayPeriodSummaries'

/** The user's own time cards: this pay period, and all before it. */
export const AllPayPeriods = () => <PayPeriodSummaries header={<CurrentPayPeriod />} />
