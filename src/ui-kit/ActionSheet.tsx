import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, Text} from 'react-native'

import {Sheet, type SheetHandle, type SheetProps} from './Sheet'
import {surfaceStyles} from './surface'
import {useAppTheme} from './theme/useAppTheme'
import {MIN_TOUCH_SIZE, Touchable} from './Touchable'

export type ActionSheetHandle = SheetHandle

type Props = SheetProps & {
  /** Stands below the content and doesn't scroll away: the place of the main button. */
  footer?: ReactNode
  /** A screen of its own rather than a question: it fills most of the window, and says how to close it. */
  isTall?: boolean
}

/** A panel that rises from the lower edge to change one thing of what lies behind it. */
export function ActionSheet({footer, isTall = false, children, ...sheet}: Props) {
  const styles = useStyles()
  const {colors: theme} = useAppTheme()
  return (
    <Sheet
      {...sheet}
      height={isTall ? 0.8 : undefined}
      hasCloseButton={isTall}
      renderHeader={close => (
        <>
          <Text style={styles.title} accessibilityRole="header">
            {sheet.title}
          </Text>
          {isTall && (
            <Touchable style={styles.close} onPress={close}>
              <Text style={[styles.closeText, {color: theme.primary}]}>Close</Text>
            </Touchable>
          )}
        </>
      )}
    >
      <ScrollView style={styles.content} keyboardShouldPersistTaps="handled">
        {children}
      </ScrollView>
      {footer}
    </Sheet>
  )
}

const useStyles = surfaceStyles(colors => ({
  title: {
    padding: 16,
    paddingTop: 8,
    color: colors.title,
    fontSize: 16,
    fontWeight: '600',
    textAlign: 'center',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  close: {position: 'absolute', right: 0, bottom: 4, minHeight: MIN_TOUCH_SIZE, justifyContent: 'center'},
  closeText: {paddingHorizontal: 16, fontSize: 16},
  content: {flexShrink: 1},
}))
