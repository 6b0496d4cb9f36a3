import {Notice} from '@/components/Notice'

export const AllPayPeriods = () => <Notice text="AllPayPeriods" />
