import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, Text, View} from 'react-native'

import {Section} from '@/assets/details/sections/Section'
import {ScreenHeader} from '@/components/ScreenHeader'
import {SelectableText} from '@/components/SelectableText'
import {useAppSelector} from '@/store/hooks'
import {colors as palette} from '@/ui-kit/colors'
import {COLUMN} from '@/ui-kit/column'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {getKeypadCodeName, withCompanyCode} from './keypadRules'
import type {KeypadScreenProps} from './routes'

/** The screen of one keypad code: what to type, and whose code it is. */
export function KeypadCodeDetails({navigation, route}: KeypadScreenProps<'KeypadCodeDetails'>) {
  const styles = useStyles()
  const {keypadCode, keypadCodeId} = route.params
  const companyCodes = useAppSelector(state => state.companyKeypadCodes.byKeypadCodeId)
  const isOfUser = Boolean(keypadCode.user_id || companyCodes[keypadCodeId]?.user_id)
  return (
    <>
      <ScreenHeader title="Keycode Info" navigation={navigation} />
      <ScrollView contentContainerStyle={COLUMN}>
        <Section title="KEYCODE TYPE">
          <Row label="Account">
            <SelectableText style={styles.value}>{isOfUser ? 'User' : 'General'}</SelectableText>
          </Row>
          <Row label="Custom Name">
            <SelectableText style={styles.value}>
              {getKeypadCodeName(withCompanyCode(keypadCode, companyCodes))}
            </SelectableText>
          </Row>
        </Section>
        <View style={styles.apart}>
          <Row label="Keycode">
            <SelectableText style={styles.code} testID="keypad-code">
              {keypadCode.keypad_code.code}
            </SelectableText>
          </Row>
        </View>
      </ScrollView>
    </>
  )
}

function Row({label, children}: {label: string; children: ReactNode}) {
  const styles = useStyles()
  return (
    <View style={styles.row}>
      <Text style={styles.label}>{label}</Text>
      {children}
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    gap: 16,
    minHeight: 48,
    paddingHorizontal: 16,
    paddingVertical: 4,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
    backgroundColor: colors.primaryBackground,
  },
  apart: {marginTop: 24, borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border},
  label: {...typography.textM, flexShrink: 0, color: colors.text},
  value: {...typography.textM, flexShrink: 1, color: colors.subtitle, textAlign: 'right'},
  code: {
    ...typography.textL,
    ...typography.bold,
    paddingHorizontal: 12,
    paddingVertical: 6,
    letterSpacing: 4,
    color: palette.white,
    backgroundColor: palette.black,
  },
}))
