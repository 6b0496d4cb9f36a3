import {Notice} from '@/components/Notice'

export const Day = () => <Notice text="Day" />
