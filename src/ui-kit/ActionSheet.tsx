import type {ReactNode} from 'react'
import {ScrollView, StyleSheet, Text} from 'react-native'

import {Sheet, type SheetHandle, type SheetProps} from './Sheet'
import {surfaceStyles} from './surface'
import {useAppTheme} from './theme/useAppTheme'
import {MIN_TOUCH_SIZE, Touchable} from './Touchable'

export type ActionSheetHandle = SheetHandle

type Props = SheetProps & {
  /** Shown below the content. It does not scroll away, so it is the place for the main button. */
  footer?: ReactNode
  /** For long content: the sheet fills most of the window and has a "Close" button. */
  isTall?: boolean
}

/** A panel that opens from the lower edge of the screen, to change one thing on the screen behind it. */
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
