import {Notice} from '@/components/Notice'

export const PayPeriod = () => <Notice text="PayPeriod" />
