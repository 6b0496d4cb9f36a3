import type {GeofenceRecord} from '@/api-types/people'
import type {EntryLocation} from '@/api-types/time'

type Props = {location?: EntryLocation | null; geofence?: GeofenceRecord | null}

export const TimeCardLocation = (_: Props) => null
