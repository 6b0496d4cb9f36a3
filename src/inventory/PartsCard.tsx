import {useState} from 'react'
import {Text} from 'react-native'

import {ignoreFailure} from '@/api/thunks/runRequest'
import {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {WorkOrder} from '@/api-types/workOrders'
import {TryAgain} from '@/components/TryAgain'
import {useOnReturn} from '@/components/useOnReturn'
import {CORVANE_COMPANY_ID} from '@/config/constants'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {Card} from '@/ui-kit/Card'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'
import {formatCurrency} from '@/utils/money'

import {PartOnWorkOrderRow} from './PartRow'
import {Permission} from './service/enumerations'
import {usePartsOnWorkOrderQuery} from './service/hooks'
import type {PartOnWorkOrder} from './service/records'
import {useInventoryPermissionsCheck} from './useInventoryPermissionsCheck'

const {CanViewInventory, CanRequestPartsOnWorkOrderByStoreId} = Permission
const FIRST_ROWS = 3

type Props = {
  navigation: {navigate: (route: 'WorkOrderTransactionView', params: {workOrderId: number}) => void}
  workOrderId: number
  workOrder?: WorkOrder
}

/** The card with the parts of a work order. Only users who may see the inventory have it. */
export function PartsCard({navigation, workOrderId, workOrder}: Props) {
  const {permissions} = useInventoryPermissionsCheck([CanViewInventory, CanRequestPartsOnWorkOrderByStoreId])
  // This company uses no parts for inspections.
  const isForWorkOrdersOnly = Number(KernelAuthentication.getCompanyId()) === CORVANE_COMPANY_ID
  const isInspection = workOrder?.work_order_type_id === WORK_ORDER_TYPE_ID.inspection
  if (!permissions[CanViewInventory] || (isForWorkOrdersOnly && isInspection)) return null

  const addPart = () => navigation.navigate('WorkOrderTransactionView', {workOrderId})
  return (
    <PartsContent
      workOrderId={workOrderId}
      // The parts may be loaded before the work order. Until it is loaded too, it may be an inspection.
      isShown={!isForWorkOrdersOnly || workOrder !== undefined}
      addPart={permissions[CanRequestPartsOnWorkOrderByStoreId] ? addPart : undefined}
    />
  )
}

type ContentProps = {workOrderId: number; isShown: boolean; addPart?: () => void}

function PartsContent({workOrderId, isShown, addPart}: ContentProps) {
  const {data, previousData, loading, error, refetch} = usePartsOnWorkOrderQuery({
    // Show the parts from the last visit at once, and load them again: others approve and take parts in the meantime.
    fetchPolicy: 'cache-and-network',
    variables: {workOrderId},
  })
  const reload = () => void refetch().catch(ignoreFailure)
  // Users who come back may have requested parts, even if the answer to their request was lost.
  useOnReturn(reload)
  const {completed, awaitingApproval} = data ?? previousData ?? {}
  const parts = [...(completed ?? []), ...(awaitingApproval ?? [])]

  if (!isShown) return null
  const drawEnd = () => {
    if (error) return <TryAgain text="The parts could not be loaded." onPress={reload} />
    if (parts.length === 0) return <PartsEmptyState loading={loading} />
    const total = parts.reduce((sum, {costPerItem, quantity}) => sum + (costPerItem ?? 0) * quantity, 0)
    return (
      <Card.LineItem
        label="Total Cost"
        value={loading ? 'Loading Parts...' : formatCurrency(total)}
        hideBottomBorder
        rightSideStyles={{paddingRight: 0}}
      />
    )
  }
  return (
    <Card isInColumn>
      <Card.Header
        title="Parts"
        rightActionText={addPart && 'Add Part to Work Order'}
        rightActionOnPress={addPart}
      />
      <PartsList parts={parts} completedCount={completed?.length ?? 0} />
      {drawEnd()}
    </Card>
  )
}

/** Lists the parts. Those that wait for approval come last. */
function PartsList({parts, completedCount}: {parts: PartOnWorkOrder[]; completedCount: number}) {
  const styles = useStyles()
  const [isExpanded, setIsExpanded] = useState(false)
  const shownParts = isExpanded ? parts : parts.slice(0, FIRST_ROWS)
  return (
    <>
      {shownParts.map((part, index) => (
        <PartOnWorkOrderRow
          key={index} // the rows have no id
          partOnWorkOrder={part}
          writeCost={cost => `Cost Per Part: ${formatCurrency(cost)}`}
          isPending={index >= completedCount}
        />
      ))}
      {parts.length > shownParts.length && (
        <Touchable style={styles.more} makesWay onPress={() => setIsExpanded(true)}>
          <Text style={styles.link}>+ {parts.length - FIRST_ROWS} More</Text>
        </Touchable>
      )}
    </>
  )
}

function PartsEmptyState({loading}: {loading: boolean}) {
  const styles = useStyles()
  return <Text style={styles.empty}>{loading ? 'Loading Parts...' : 'No Parts on Work Order'}</Text>
}

const useStyles = surfaceStyles(colors => ({
  empty: {...typography.textS, padding: 24, textAlign: 'center', color: colors.cvGray700},
  more: {minHeight: MIN_TOUCH_SIZE, alignItems: 'center', justifyContent: 'center'},
  link: {...typography.textS, color: colors.primaryBlue},
}))
