import {FlatList, Image, StyleSheet, View} from 'react-native'
import {Button, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {colors, hexToRgba} from '@/ui-kit/colors'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

import {isOfTask, type WorkOrderPhotoUpload} from '../uploadRules'
import {useWorkOrderUploadsContext} from '../WorkOrderUploadsProvider'
import {WorkOrderUploadsStatusIcon} from './WorkOrderUploadsStatusIcon'

const StyledViewCard = styled.View`
  gap: ${({theme}) => theme.spacing.sm}px;
  padding: ${({theme}) => theme.spacing.md}px;
  border-bottom-width: 1px;
  border-bottom-color: ${({theme}) => theme.colors.outlineVariant};
`
const StyledViewTitle = styled.View`
  flex-direction: row;
  align-items: center;
  justify-content: space-between;
  min-height: ${MIN_TOUCH_SIZE}px;
`
const StyledTouchable = styled(Touchable)`
  justify-content: center;
  min-height: ${MIN_TOUCH_SIZE}px;
`
const StyledTextWorkOrder = styled(Text).attrs({variant: 'titleMedium'})<{$canOpen: boolean}>`
  color: ${({theme, $canOpen}) => ($canOpen ? theme.colors.primary : theme.colors.onSurface)};
`
const StyledTextReason = styled(Text).attrs({variant: 'bodyMedium'})`
  color: ${({theme}) => theme.colors.error};
`

type Props = {
  /** The photos of one task, or those of one work order itself, in the order in which they are shown. */
  items: WorkOrderPhotoUpload[]
  /** Opens the work order. */
  onPress?: () => void
}

/** Shows the uploads of one task's photos, or of a work order's own photos. */
export function WorkOrderUpload({items, onPress}: Props) {
  const {retryUploads} = useWorkOrderUploadsContext()
  const [{image: first}] = items
  const failed = items.filter(({status}) => status === 'failed')
  const reasons = [...new Set(failed.map(({reason}) => reason))].filter(Boolean)
  const title = (
    <StyledTextWorkOrder $canOpen={Boolean(onPress)}>Work Order {first.workOrderId}</StyledTextWorkOrder>
  )

  return (
    <StyledViewCard testID="work-order-upload-card">
      <StyledViewTitle>
        {onPress ? <StyledTouchable onPress={onPress}>{title}</StyledTouchable> : title}
        {failed.length > 0 && (
          <Button
            mode="contained-tonal"
            contentStyle={styles.button}
            onPress={() => retryUploads(failed)}
            testID="work-order-upload-retry-button"
          >
            Retry
          </Button>
        )}
      </StyledViewTitle>
      {isOfTask(first) && (
        <Text variant="bodyLarge" numberOfLines={3}>
          {first.taskName}
        </Text>
      )}
      <FlatList
        horizontal
        tabIndex={0} // so that the arrow keys can scroll it
        data={items}
        keyExtractor={({image}) => image.id}
        renderItem={({item: {image, status}}) => (
          <View style={styles.photo}>
            <Image source={{uri: image.uri}} style={styles.fill} accessibilityIgnoresInvertColors />
            <View style={[styles.fill, styles.shade]}>
              <WorkOrderUploadsStatusIcon status={status} isOnPhoto />
            </View>
          </View>
        )}
        contentContainerStyle={styles.strip}
        testID="work-order-upload-list-items"
      />
      {reasons.map(reason => (
        <StyledTextReason key={reason}>{reason}</StyledTextReason>
      ))}
    </StyledViewCard>
  )
}

const styles = StyleSheet.create({
  button: {minHeight: MIN_TOUCH_SIZE},
  strip: {gap: 8},
  photo: {width: 100, height: 100, borderRadius: 8, overflow: 'hidden', backgroundColor: colors.slate},
  fill: {...StyleSheet.absoluteFill},
  shade: {alignItems: 'center', justifyContent: 'center', backgroundColor: hexToRgba(colors.black, 0.55)},
})
