import {Notice} from '@/components/Notice'

export const Time = () => <Notice text="Time" />
