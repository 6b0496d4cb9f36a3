import {useRef} from 'react'
import {View} from 'react-native'
import {styled} from 'styled-components/native'

import {isRefusal, refusalOf} from '@/api/request/ApiError'
import {getWorkOrderTitle} from '@/api/rules/workOrderRules'
import {WORK_ORDER_STATUS_ID, WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {Notice} from '@/components/Notice'
import {ScreenFooter} from '@/components/ScreenFooter'
import {ScrollArea} from '@/components/ScrollArea'
import {device} from '@/platform/device'
import {Button} from '@/ui-kit/Button'

import {WorkOrderCompleteLocationWrapper} from '../completion/WorkOrderCompleteLocationWrapper'
import type {DetailsScreenProps} from './routes'
import {UnsentWork} from './UnsentWork'
import {useCardInView} from './useCardInView'
import {useCompletion} from './useCompletion'
import {useWorkOrderDetails} from './useWorkOrderDetails'
import {WorkOrderDetailsHeader} from './WorkOrderDetailsHeader'
import {WorkOrderDetailsPhone} from './WorkOrderDetailsPhone'
import {WorkOrderDetailsTablet} from './WorkOrderDetailsTablet'
import {WorkOrderFailure} from './WorkOrderFailure'

const StyledViewScreen = styled.View`
  flex: 1;
  background-color: ${({theme}) => theme.colors.background};
`

/** The screen of a work order or an inspection. From here, users also complete it. */
export function WorkOrderDetails({navigation, route}: DetailsScreenProps<'WorkOrderDetailsRedesign'>) {
  const workOrderId = Number(route.params.workOrderId)
  const {workOrder, feedEvents, failure, reload} = useWorkOrderDetails(workOrderId)
  const {content, showCard, scrollProps} = useCardInView()
  const updatesRef = useRef<View>(null)
  const tasksRef = useRef<View>(null)
  const {complete, isChecking, isCompleting, close} = useCompletion({
    workOrderId,
    navigation,
    showObstacle: obstacle => showCard(obstacle === 'note' ? updatesRef : tasksRef),
  })

  const isOpen = workOrder?.work_order_status_id === WORK_ORDER_STATUS_ID.open
  const isInspection = workOrder?.work_order_type_id === WORK_ORDER_TYPE_ID.inspection

  const Layout = device.isTablet() ? WorkOrderDetailsTablet : WorkOrderDetailsPhone
  return (
    <StyledViewScreen>
      <WorkOrderDetailsHeader
        navigation={navigation}
        title={getWorkOrderTitle(workOrderId, workOrder?.work_order_type_id)}
        dateCompleted={workOrder?.date_completed}
        nextAction={isOpen ? complete : undefined}
      />
      {failure && !workOrder ? (
        <ScrollArea>
          <WorkOrderFailure failure={failure} reload={reload} />
          {isRefusal(failure) && <UnsentWork workOrderId={workOrderId} />}
        </ScrollArea>
      ) : (
        <ScrollArea {...scrollProps} keyboardShouldPersistTaps="handled">
          <View ref={content}>
            {failure && <Notice text={refusalOf(failure) ?? 'The work order could not be refreshed.'} />}
            <Layout
              navigation={navigation}
              workOrderId={workOrderId}
              workOrder={workOrder}
              feedEvents={feedEvents}
              updatesRef={updatesRef}
              tasksRef={tasksRef}
            />
          </View>
        </ScrollArea>
      )}
      {isOpen && (
        <ScreenFooter>
          <Button
            buttonType="primary"
            title={`Complete ${isInspection ? 'Inspection' : 'Work Order'}`}
            pending={isChecking}
            onPress={complete}
          />
        </ScreenFooter>
      )}
      {workOrder && isCompleting && (
        <WorkOrderCompleteLocationWrapper
          workOrder={workOrder}
          isVisible
          close={close}
          navigation={navigation}
        />
      )}
    </StyledViewScreen>
  )
}
