import type {PropsWithChildren} from 'react'
import {StyleSheet, useWindowDimensions, View} from 'react-native'

import {COLUMN, PADDED_COLUMN} from '@/ui-kit/column'

/** Where the home button ends, from the left edge of the screen. */
const HOME_BUTTON_END = 80

/** Places a page's main button beside the home button, or in line with the page if the screen is wide enough. */
export function BesideHomeButton({children}: PropsWithChildren) {
  const margin = (useWindowDimensions().width - COLUMN.maxWidth) / 2
  return <View style={[styles.place, margin < HOME_BUTTON_END && styles.beside]}>{children}</View>
}

const styles = StyleSheet.create({
  place: {...PADDED_COLUMN, justifyContent: 'center', height: 60},
  beside: {paddingLeft: HOME_BUTTON_END},
})
