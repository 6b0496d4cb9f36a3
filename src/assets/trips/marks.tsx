import {StyleSheet, View} from 'react-native'

type Props = {color: string; ground: string}

/** The mark where a trip began. */
export const StartMark = ({color, ground}: Props) => (
  <View style={[styles.ring, {borderColor: color, backgroundColor: ground}]} />
)

/** The mark where a trip ended. */
export const EndMark = ({color, ground}: Props) => (
  <View style={[styles.ring, {borderColor: color, backgroundColor: ground}]}>
    <View style={[styles.core, {backgroundColor: color}]} />
  </View>
)

/** The mark for something that happened during a trip. On a map, some colours need an edge to be visible. */
export const IncidentMark = ({color, edge, testID}: {color: string; edge?: string; testID?: string}) => (
  <View
    style={[styles.dot, {backgroundColor: color}, edge && {borderWidth: 1, borderColor: edge}]}
    testID={testID}
  />
)

const styles = StyleSheet.create({
  ring: {
    width: 16,
    height: 16,
    borderRadius: 8,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  core: {width: 8, height: 8, borderRadius: 4},
  dot: {width: 14, height: 14, borderRadius: 7},
})
