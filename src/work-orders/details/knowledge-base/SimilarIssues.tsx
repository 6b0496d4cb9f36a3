import {ActivityIndicator, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {fetchWorkOrders} from '@/api/thunks/workOrders'
import {ORIGINATOR_TYPE_ID, WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {Notice} from '@/components/Notice'
import {useOpenRow} from '@/components/openWorkOrder'
import {ScreenHeader} from '@/components/ScreenHeader'
import {useWorkOrderRows} from '@/components/work-order-list/useWorkOrderRows'
import {WorkOrdersList} from '@/components/work-order-list/WorkOrdersList'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {CentredSpinner} from '@/ui-kit/CentredSpinner'
import {Icon} from '@/ui-kit/Icon'

import type {DetailsScreenProps} from '../routes'
import {useStoredWorkOrder} from '../useStoredWorkOrder'
import {WorkOrderFailure} from '../WorkOrderFailure'

const StyledViewHint = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: center;
  gap: ${({theme}) => theme.spacing.sm}px;
  padding: ${({theme}) => theme.spacing.sm}px;
  border-bottom-width: 1px;
  border-bottom-color: ${({theme}) => theme.colors.outlineVariant};
`

/**
 * The screen with work orders of machines that have the same make and model. They come from
 * inspections, or were created by hand.
 */
export function SimilarIssues({navigation, route}: DetailsScreenProps<'SimilarIssues'>) {
  const workOrderId = Number(route.params.workOrderId)
  const dispatch = useAppDispatch()
  const {workOrder, failure, reload: reloadWorkOrder} = useStoredWorkOrder(workOrderId)
  const asset = useAppSelector(({assets}) => assets.assets[workOrder?.asset_id ?? 0])
  const makeId = asset?.make?.equipment_make_id
  const modelId = asset?.equipment_model?.equipment_model_id
  const isComparable = Boolean(makeId && modelId)

  const {workOrders, isLoading, hasFailed, isOutdated, reload} = useWorkOrderRows(
    ['similar-issues', makeId, modelId],
    () =>
      dispatch(
        fetchWorkOrders(
          {
            equipment_model_id: modelId,
            equipment_make_id: makeId,
            work_order_type_id: WORK_ORDER_TYPE_ID.workOrder,
            originator_type_id: [ORIGINATOR_TYPE_ID.inspection, ORIGINATOR_TYPE_ID.manual],
          },
          true,
        ),
      ),
    isComparable,
  )
  const openRow = useOpenRow(navigation)

  const drawInstead = () => {
    if (workOrder) return <Notice text="The make or model of this asset were not set correctly" />
    if (failure) return <WorkOrderFailure failure={failure} reload={reloadWorkOrder} />
    return <CentredSpinner size="large" accessibilityLabel="Loading" />
  }
  return (
    <>
      <ScreenHeader title="Similar Issues" navigation={navigation} />
      {isComparable ? (
        <>
          <StyledViewHint>
            <Text>{isLoading ? 'Getting Similar Work Orders' : 'Pull Down To Refresh'}</Text>
            {isLoading ? (
              <ActivityIndicator size={16} accessibilityLabel="Loading" />
            ) : (
              <Icon name="arrow-to-bottom" size={16} />
            )}
          </StyledViewHint>
          <WorkOrdersList
            branchSelected
            allSegmentLabel="Similar Issues"
            workOrders={workOrders.filter(({id}) => id !== workOrderId)}
            isLoading={isLoading}
            hasFailed={hasFailed}
            isOutdated={isOutdated}
            getWorkOrders={reload}
            onWorkOrderPress={openRow}
          />
        </>
      ) : (
        drawInstead()
      )}
    </>
  )
}
