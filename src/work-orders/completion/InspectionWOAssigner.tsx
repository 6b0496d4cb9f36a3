import {useNavigation} from '@react-navigation/native'
import {View} from 'react-native'
import {Divider, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import type {Navigation} from '@/components/canOpen'
import {canOpenWorkOrders, openWorkOrder} from '@/components/openWorkOrder'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

import {RadioSelect} from './RadioSelect'
import {type OpenWorkOrder, useFetchAssetWOsQuery} from './useFetchAssetWOsQuery'

type Props = {
  assetId?: number | null
  /** The id of the chosen work order. It is empty if new work orders are to be created. */
  value: string
  onChange: (workOrderId: string) => void
}

const StyledViewAssigner = styled.View`
  gap: ${({theme}) => theme.spacing.md}px;
`
const StyledTextUnderlined = styled(Text)`
  text-decoration-line: underline;
`

/** Offers to tie the inspection to an open work order of its asset. Shows nothing if there is none. */
export function InspectionWOAssigner({assetId, value, onChange}: Props) {
  const {data: workOrders} = useFetchAssetWOsQuery(assetId)
  if (!workOrders?.length) return null
  return (
    <StyledViewAssigner>
      <Divider />
      <Text variant="bodyMedium">
        {`Asset ${assetId} has an open Work Order.  Tie this INSP to an existing WO `}
        <StyledTextUnderlined variant="bodyMedium">OR</StyledTextUnderlined>
        {' create a new WO for the failed items.'}
      </Text>
      <Text variant="bodySmall">
        {'Note: Using the "Tie" option will link an existing Open WO to this INSP (instead of creating a new WO). ' +
          'This INSP will become the Child INSP, and the selected WO will become the Parent WO.'}
      </Text>
      <RadioSelect value={value} onValueChange={onChange}>
        {workOrders.map(workOrder => (
          <RadioSelect.Option
            key={workOrder.work_order_id}
            value={String(workOrder.work_order_id)}
            accessibilityLabel={`Tie to WO-${workOrder.work_order_id}`}
          >
            <WorkOrderToTie {...workOrder} />
          </RadioSelect.Option>
        ))}
        <RadioSelect.Option value="" accessibilityLabel="Create new WO(s)">
          <Text variant="bodyLarge">Create new WO(s)</Text>
        </RadioSelect.Option>
      </RadioSelect>
    </StyledViewAssigner>
  )
}

const StyledViewTie = styled.View`
  flex-direction: row;
  align-items: center;
`
const StyledTextLink = styled(Text)`
  color: ${({theme}) => theme.colors.primary};
`

function WorkOrderToTie({work_order_id, description}: OpenWorkOrder) {
  const navigation = useNavigation() as Navigation
  const name = `WO-${work_order_id}`
  return (
    <View>
      <StyledViewTie>
        <Text variant="bodyLarge">{'Tie to '}</Text>
        {canOpenWorkOrders(navigation) ? (
          <Touchable
            style={{minHeight: MIN_TOUCH_SIZE, justifyContent: 'center'}}
            onPress={() => openWorkOrder(navigation, work_order_id)}
            accessibilityRole="link"
            accessibilityLabel={`Open ${name}`}
          >
            <StyledTextLink variant="bodyLarge">{name}</StyledTextLink>
          </Touchable>
        ) : (
          <Text variant="bodyLarge">{name}</Text>
        )}
      </StyledViewTie>
      <Text variant="bodySmall" numberOfLines={1}>
        {description}
      </Text>
    </View>
  )
}
