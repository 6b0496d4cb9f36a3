import type {ComponentProps} from 'react'
import {Platform, StyleSheet} from 'react-native'

import {Button} from '@/components/Button'
import {ifIphoneX} from '@/ui-kit/deviceShape'
import {normalizeText} from '@/ui-kit/normalizeText'

/** The main button of a `ModalWrapper`. */
export function ActionButton(props: ComponentProps<typeof Button>) {
  return (
    <Button buttonType="primary" containerViewStyle={styles.container} titleStyle={styles.title} {...props} />
  )
}

const styles = StyleSheet.create({
  container: {marginHorizontal: 16, marginBottom: Platform.OS === 'ios' ? ifIphoneX(30, 10) : 0},
  title: {fontSize: normalizeText(18), fontWeight: '600'},
})
