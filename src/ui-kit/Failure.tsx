import type {PropsWithChildren} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {Icon} from './Icon'
import {useSurface} from './surface'

/** Tells the user that a part of the app has failed. Its children are buttons below the text, such as "Try again". */
export function Failure({text = 'Something went wrong here.', children}: PropsWithChildren<{text?: string}>) {
  const surface = useSurface()
  return (
    <View style={[styles.failure, {backgroundColor: surface.primaryBackground}]}>
      <Icon name="frown" type="light" size={100} />
      <Text style={[styles.text, {color: surface.text}]}>{text}</Text>
      <View style={styles.buttons}>{children}</View>
    </View>
  )
}

const styles = StyleSheet.create({
  failure: {flex: 1, alignItems: 'center', justifyContent: 'center', gap: 24, padding: 24},
  text: {maxWidth: 400, fontSize: 16, lineHeight: 24, textAlign: 'center'},
  buttons: {width: 200, gap: 12},
})
