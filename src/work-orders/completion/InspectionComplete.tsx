import {type RouteProp, useNavigation, useRoute} from '@react-navigation/native'
import type {ComponentProps} from 'react'
import {ActivityIndicator} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {type FailedTask, getFormattedFailedItems} from '@/api/rules/taskListRules'
import {Notice} from '@/components/Notice'
import {ScreenHeader} from '@/components/ScreenHeader'
import {TryAgain} from '@/components/TryAgain'

import {COMPLETION_OBSTACLES} from '../completionGate'
import {InspectionFields} from './InspectionFields'
import {useInspection} from './useInspection'

export type InspectionCompleteParams = {
  /** A text if a notification has opened the screen. */
  workOrderId: number | string
  /** Set by the details screen, which has just checked that the inspection can be completed. */
  failedItems?: FailedTask[]
}

type Props = Pick<ComponentProps<typeof InspectionFields>, 'currentLocation'>

const StyledActivityIndicator = styled(ActivityIndicator)`
  flex: 1;
`

/** The screen that closes an inspection. The inspection passes, or it has failed items, which become work orders. */
export function InspectionComplete({currentLocation}: Props) {
  const navigation = useNavigation()
  const {params} = useRoute<RouteProp<{InspectionComplete: InspectionCompleteParams}>>()
  const {
    workOrder: inspection,
    isFinished,
    obstacle,
    isLoading,
    reload,
  } = useInspection(Number(params.workOrderId), params.failedItems !== undefined)
  const tryAgain = () => void reload()

  const drawContent = () => {
    if (isLoading) return <StyledActivityIndicator size="large" accessible accessibilityLabel="Loading" />
    if (!inspection) return <TryAgain text="The inspection could not be loaded." onPress={tryAgain} />
    if (isFinished) return <Notice text="This inspection is complete." />
    if (obstacle) return <TryAgain text={COMPLETION_OBSTACLES[obstacle]} onPress={tryAgain} />
    return (
      <InspectionFields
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
