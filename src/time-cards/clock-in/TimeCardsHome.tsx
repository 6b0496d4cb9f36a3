import {Notice} from '@/components/Notice'

export const TimeCardsHome = () => <Notice text="TimeCardsHome" />
