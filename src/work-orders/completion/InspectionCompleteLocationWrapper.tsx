import {useLocation} from '@/components/location/LocationContext'

import {InspectionComplete} from './InspectionComplete'

export function InspectionCompleteLocationWrapper(props: object) {
  const {latitude, longitude} = useLocation().location?.coords ?? {}
  return <InspectionComplete {...props} currentLocation={{latitude, longitude}} />
}
