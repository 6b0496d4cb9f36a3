import type {PropsWithChildren} from 'react'
import {Button, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {StyledTextCentered} from '@/components/formScreen.styles'
import {Icon, type IconProps} from '@/ui-kit/Icon'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {Touchable, TOUCHABLE} from '@/ui-kit/Touchable'

import {type FailedInspectionItem, isHardDown} from './failedItems'
import {type InspectionForm, describeItems} from './inspectionForm'

type Props = {
  form: InspectionForm
  inspectionId: number
  onToggleCombined: () => void
  onEdit: () => void
  onRemove: (item: FailedInspectionItem) => void
}

const StyledViewCard = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${({theme}) => theme.spacing.md}px;
  padding: ${({theme}) => theme.spacing.md}px;
  border: 1px solid ${({theme}) => theme.colors.outlineVariant};
  border-radius: ${({theme}) => theme.spacing.sm}px;
`
const StyledViewTexts = styled.View`
  flex: 1;
`

const styles = {toggle: {marginHorizontal: 0}} // a narrow phone has no room for margins

type CardProps = PropsWithChildren<{description: string; isDownHard: boolean}>

const ItemCard = ({description, isDownHard, children}: CardProps) => (
  <StyledViewCard>
    <StyledViewTexts>
      <Text variant="bodyLarge">{description}</Text>
      <Text variant="bodySmall">{isDownHard ? 'Hard Down' : 'Soft Down'}</Text>
    </StyledViewTexts>
    {children}
  </StyledViewCard>
)

function CardIcon(props: IconProps) {
  const {colors} = useAppTheme()
  return <Icon size={20} color={props.disabled ? colors.onSurfaceDisabled : colors.onSurface} {...props} />
}

/** Shows the failed items, on one card together or on one card each, and says how many work orders will be created. */
export function FailedItemCards({form, inspectionId, onToggleCombined, onEdit, onRemove}: Props) {
  const {items, isCombined} = form
  return (
    <>
      <StyledTextCentered variant="bodyMedium">
        {isCombined
          ? 'One work order will be created with all failed items.'
          : 'Each failed item will generate a work order.'}
      </StyledTextCentered>
      <Button mode="text" contentStyle={TOUCHABLE} labelStyle={styles.toggle} onPress={onToggleCombined}>
        {isCombined ? 'Separate failed items into own work orders' : 'Combine failed items'}
      </Button>
      {isCombined ? (
        <Touchable onPress={onEdit}>
          <ItemCard description={describeItems(items, inspectionId)} isDownHard={items.some(isHardDown)}>
            <CardIcon name="pencil-alt" accessibilityLabel="Edit failed items" />
          </ItemCard>
        </Touchable>
      ) : (
        items.map(item => (
          <ItemCard key={item.key} description={item.description} isDownHard={isHardDown(item)}>
            <CardIcon
              name="pencil-alt"
              onPress={onEdit}
              disabled={!item.editable}
              accessibilityLabel={`Edit ${item.description}`}
            />
            <CardIcon
              name="trash"
              onPress={() => onRemove(item)}
              disabled={!item.editable}
              accessibilityLabel={`Remove ${item.description}`}
            />
          </ItemCard>
        ))
      )}
    </>
  )
}
