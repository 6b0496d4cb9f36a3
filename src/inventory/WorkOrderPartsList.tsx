import {ScrollView} from 'react-native'

import {toApiError} from '@/api/graphql/handleErrors'
import {ignoreFailure} from '@/api/thunks/runRequest'
import {Notice} from '@/components/Notice'
import {TryAgain} from '@/components/TryAgain'
import {useOnReturn} from '@/components/useOnReturn'
import {Button} from '@/ui-kit/Button'
import {Card} from '@/ui-kit/Card'

import {PartOnWorkOrderRow} from './PartRow'
import type {InventoryScreenProps} from './routes'
import {ScreenFrame} from './ScreenFrame'
import {Permission} from './service/enumerations'
import {usePartsOnWorkOrderQuery} from './service/hooks'
import type {PartOnWorkOrder} from './service/records'
import {useInventoryPermissionsCheck} from './useInventoryPermissionsCheck'

/** The screen with all parts of one work order. Notifications open it. */
export function WorkOrderPartsList({navigation, route}: InventoryScreenProps<'WorkOrderPartList'>) {
  const {workOrderId, workOrderTitle} = route.params
  const {hasAllPermissions} = useInventoryPermissionsCheck([Permission.CanRequestPartsOnWorkOrderByStoreId])
  const {data, previousData, loading, error, refetch} = usePartsOnWorkOrderQuery({
    fetchPolicy: 'network-only',
    variables: {workOrderId: Number(workOrderId)},
  })
  const reload = () => void refetch().catch(ignoreFailure)
  useOnReturn(reload)
  const {completed, awaitingApproval} = data ?? previousData ?? {}
  const isEmpty = !completed?.length && !awaitingApproval?.length

  const drawRow = (isPending: boolean) => (partOnWorkOrder: PartOnWorkOrder, index: number) => (
    <PartOnWorkOrderRow
      key={`${isPending} ${index}`} // the rows have no id
      partOnWorkOrder={partOnWorkOrder}
      writeCost={cost => `Cost Per Item: $${cost}`}
      isPending={isPending}
    />
  )
  const drawState = () => {
    if (loading) return <Notice text="Loading Parts List..." />
    if (error) return <TryAgain text={toApiError(error).message} onPress={reload} />
    return <Notice text="No Parts Found" />
  }
  const openTransactionView = () => navigation.navigate('WorkOrderTransactionView', {workOrderId})
  return (
    <ScreenFrame
      title="Parts List"
      subtitle={workOrderTitle}
      navigation={navigation}
      action={hasAllPermissions ? {title: 'Add Parts', onPress: openTransactionView} : undefined}
      button={
        hasAllPermissions && (
          <Button buttonType="primary" title="Add Parts to Work Order" onPress={openTransactionView} />
        )
      }
    >
      <ScrollView style={{flex: 1}}>
        {isEmpty ? (
          drawState()
        ) : (
          <Card>
            {completed?.map(drawRow(false))}
            {awaitingApproval?.map(drawRow(true))}
          </Card>
        )}
      </ScrollView>
    </ScreenFrame>
  )
}
