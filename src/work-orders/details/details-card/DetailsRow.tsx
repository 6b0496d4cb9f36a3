import type {ComponentProps} from 'react'
import {StyleSheet} from 'react-native'

import {Card} from '@/ui-kit/Card'
import {normalizeText} from '@/ui-kit/normalizeText'

/** A row with one field of the work order. */
export const DetailsRow = (props: ComponentProps<typeof Card.LineItem>) => (
  <Card.LineItem
    hideBottomBorder
    containerStyles={styles.row}
    leftSideStyles={styles.label}
    rightSideStyles={styles.value}
    labelStyles={styles.text}
    valueStyles={[styles.text, {textAlign: 'right'}]}
    {...props}
  />
)

const styles = StyleSheet.create({
  row: {marginLeft: 0, paddingVertical: 5, paddingLeft: 15, paddingRight: 15, minHeight: 44},
  label: {flex: 2},
  value: {flex: 3, paddingRight: 0},
  text: {fontSize: normalizeText(12)},
})
