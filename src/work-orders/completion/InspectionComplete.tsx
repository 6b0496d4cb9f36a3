import {type RouteProp, useNavigation, useRoute} from '@react-navigation/native'
import type {ComponentProps} from 'react'
import {ActivityIndicator} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {WORK_ORDER_STATUS_ID} from '@/api-types/ids'
import {Notice} from '@/components/Notice'
import {TryAgain} from '@/components/TryAgain'

import {ScreenHeader} from '../ScreenHeader'
import {CompletionFields} from './CompletionFields'
import {type FailedTask, getFormattedFailedItems} from './failedItems'
import {useInspection} from './useInspection'

export type InspectionCompleteParams = {
  /** Text where it comes from a notification. */
  workOrderId: number | string
  /** Without them, as from a notification, the inspection's own failed tasks are taken. */
  failedItems?: FailedTask[]
}

type Props = Pick<ComponentProps<typeof CompletionFields>, 'currentLocation'>

const StyledActivityIndicator = styled(ActivityIndicator)`
  flex: 1;
`

/** Closes an inspection: as passed, or with failed items, which become work orders. */
export function InspectionComplete({currentLocation}: Props) {
  const navigation = useNavigation()
  const {params} = useRoute<RouteProp<{InspectionComplete: InspectionCompleteParams}>>()
  const {inspection, isLoading, reload} = useInspection(Number(params.workOrderId))

  const drawContent = () => {
    if (isLoading) return <StyledActivityIndicator size="large" accessibilityLabel="Loading" />
    if (!inspection)
      return <TryAgain text="The inspection could not be loaded." onPress={() => void reload()} />

    const {closed, billed} = WORK_ORDER_STATUS_ID
    if ([closed, billed].includes(inspection.work_order_status_id))
      return <Notice text="This inspection is complete." />

    return (
      <CompletionFields
        inspection={inspection}
        failedTasks={params.failedItems ?? getFormattedFailedItems(inspection.work_order_task_list_items)}
        currentLocation={currentLocation}
      />
    )
  }
  return (
    <>
      <ScreenHeader title={`INSP-${params.workOrderId}`} navigation={navigation} />
      {drawContent()}
    </>
  )
}

export default InspectionComplete
