import {type RouteProp, useNavigation, useRoute} from '@react-navigation/native'
import type {ComponentProps} from 'react'
import {ActivityIndicator, Button} from 'react-native-paper'

import {WORK_ORDER_STATUS_ID} from '@/api-types/ids'
import {useAppTheme} from '@/app/theme/useAppTheme'
import {Header} from '@/ui-kit/Header'

import {CompletionFields} from './CompletionFields'
import {type FailedTask, getFormattedFailedItems} from './failedItems'
import {StyledTextCentered, StyledViewNotice, TOUCHABLE} from './InspectionComplete.styles'
import {useInspection} from './useInspection'

export type InspectionCompleteParams = {
  /** Text where it comes from a notification. */
  workOrderId: number | string
  /** Without them, as from a notification, the inspection's own failed tasks are taken. */
  failedItems?: FailedTask[]
}

type Props = Pick<ComponentProps<typeof CompletionFields>, 'currentLocation'>

/** Closes an inspection: as passed, or with failed items, which become work orders. */
export function InspectionComplete({currentLocation}: Props) {
  const navigation = useNavigation()
  const {params} = useRoute<RouteProp<{InspectionComplete: InspectionCompleteParams}>>()
  const {inspection, isLoading, reload} = useInspection(Number(params.workOrderId))

  const leaveWhenCompleted = () => {
    // The user may have gone elsewhere while the request was on its way.
    if (navigation.isFocused()) navigation.goBack()
  }

  const drawContent = () => {
    if (isLoading) {
      return (
        <StyledViewNotice>
          <ActivityIndicator size="large" accessibilityLabel="Loading" />
        </StyledViewNotice>
      )
    }
    if (!inspection) {
      return (
        <StyledViewNotice>
          <StyledTextCentered variant="bodyLarge">The inspection could not be loaded.</StyledTextCentered>
          <Button mode="contained" contentStyle={TOUCHABLE} onPress={() => void reload()}>
            Try again
          </Button>
        </StyledViewNotice>
      )
    }
    const {closed, billed} = WORK_ORDER_STATUS_ID
    if ([closed, billed].includes(inspection.work_order_status_id)) {
      return (
        <StyledViewNotice>
          <StyledTextCentered variant="bodyLarge">This inspection is complete.</StyledTextCentered>
        </StyledViewNotice>
      )
    }
    return (
      <CompletionFields
        inspection={inspection}
        failedTasks={params.failedItems ?? getFormattedFailedItems(inspection.work_order_task_list_items)}
        currentLocation={currentLocation}
        onCompleted={leaveWhenCompleted}
      />
    )
  }
  return (
    <>
      <ScreenHeader title={`INSP-${params.workOrderId}`} goBack={navigation.goBack} />
      {drawContent()}
    </>
  )
}

export default InspectionComplete

function ScreenHeader({title, goBack}: {title: string; goBack: () => void}) {
  const {colors} = useAppTheme()
  const surface = {backgroundColor: colors.surface}
  return (
    <Header
      title={title}
      titleStyle={{color: colors.onSurface}}
      leftActionTitle="Back"
      leftActionIconName="chevron-left"
      leftActionOnPress={goBack}
      wrapperStyle={[surface, {borderBottomColor: colors.outlineVariant}]}
      containerStyle={surface}
    />
  )
}
