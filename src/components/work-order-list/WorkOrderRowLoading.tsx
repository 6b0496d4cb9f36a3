import {StyleSheet, View} from 'react-native'

import {TextRow} from '@/components/TextRow'

import {useRowStyles} from './rowStyles'

/** A placeholder for the row of a work order that is still loading. */
export function WorkOrderRowLoading() {
  const {row, content} = useRowStyles()
  return (
    <View style={row} aria-hidden>
      <View style={content}>
        <TextRow size="small" />
        <TextRow size="full" />
        <TextRow size="full" />
        <View style={styles.inline}>
          <View style={styles.half}>
            <TextRow />
          </View>
          <View style={[styles.half, styles.right]}>
            <TextRow />
          </View>
        </View>
      </View>
    </View>
  )
}

export default WorkOrderRowLoading

const styles = StyleSheet.create({
  inline: {flexDirection: 'row'},
  half: {flex: 1},
  right: {alignItems: 'flex-end'},
})
