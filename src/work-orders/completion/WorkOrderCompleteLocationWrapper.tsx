import type {ComponentProps} from 'react'

import {useLocation} from '@/components/location/LocationContext'

import {WorkOrderComplete} from './WorkOrderComplete'

export function WorkOrderCompleteLocationWrapper(
  props: Omit<ComponentProps<typeof WorkOrderComplete>, 'currentLocation'>,
) {
  const {latitude, longitude} = useLocation().location?.coords ?? {}
  return <WorkOrderComplete {...props} currentLocation={{latitude, longitude}} />
}
