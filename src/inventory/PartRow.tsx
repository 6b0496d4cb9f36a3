import type {PropsWithChildren} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'

import type {Part, PartOnWorkOrder} from './service/records'

type Props = PropsWithChildren<{
  part?: Part | null
  /** The text of a third line. */
  details?: string
  /** Lets the user select this row. */
  choice?: {isSelected: boolean; select: () => void}
  /** Removes the part. Screen readers offer this, because their users can't see that the row slides. */
  remove?: () => void
}>

/** Shows a part in a list: its name, its provider and its number. The children are at the right end. */
export function PartRow({part, details, choice, remove, children}: Props) {
  const styles = useStyles()
  const {primaryBlue} = useSurface()
  const content = (
    <>
      <View
        style={styles.texts}
        accessible={remove !== undefined}
        accessibilityActions={remove && [{name: 'delete', label: 'Delete'}]}
        onAccessibilityAction={remove}
      >
        <View style={styles.line}>
          <Text style={styles.title} numberOfLines={1}>
            {part?.partType?.description}
          </Text>
          {choice?.isSelected && <Icon name="check" color={primaryBlue} />}
        </View>
        <Text style={styles.text} numberOfLines={1}>
          {[part?.provider?.name, part?.partNumber].filter(Boolean).join(' ')}
        </Text>
        {details ? (
          <Text style={styles.text} numberOfLines={1}>
            {details}
          </Text>
        ) : null}
      </View>
      {children}
    </>
  )
  if (!choice) return <View style={styles.row}>{content}</View>
  return (
    <Touchable
      style={styles.row}
      onPress={choice.select}
      accessibilityRole="radio"
      aria-checked={choice.isSelected}
    >
      {content}
    </Touchable>
  )
}

type PartOnWorkOrderRowProps = {
  partOnWorkOrder: PartOnWorkOrder
  writeCost: (cost: number) => string
  isPending: boolean
}

/** Shows a part that a work order has, or will get after an approval. */
export function PartOnWorkOrderRow({partOnWorkOrder, writeCost, isPending}: PartOnWorkOrderRowProps) {
  const styles = useStyles()
  const {part, quantity, costPerItem} = partOnWorkOrder
  return (
    <PartRow part={part} details={costPerItem === null ? undefined : writeCost(costPerItem)}>
      <View style={styles.end}>
        <Text style={styles.quantity}>Qty: {quantity}</Text>
        {isPending && <Text style={styles.pending}>Awaiting Approval</Text>}
      </View>
    </PartRow>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 12,
    minHeight: 52,
    paddingHorizontal: 15,
    paddingVertical: 10,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  texts: {flex: 1, gap: 2},
  line: {flexDirection: 'row', alignItems: 'center', gap: 6},
  title: {flexShrink: 1, color: colors.cvGray800, fontSize: normalizeText(13), fontWeight: '600'},
  text: {color: colors.cvGray700, fontSize: normalizeText(12)},
  end: {alignItems: 'flex-end', gap: 2},
  quantity: {color: colors.cvGray800, fontSize: normalizeText(13)},
  pending: {color: colors.cvGray700, fontSize: normalizeText(11), fontStyle: 'italic'},
}))
