import {
  type ComponentProps,
  createContext,
  type PropsWithChildren,
  type ReactElement,
  use,
  useState,
} from 'react'
import {StyleSheet, View} from 'react-native'
import {Snackbar, Text} from 'react-native-paper'

import {lightTheme} from '@/ui-kit/theme/themes'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

type SnackbarArgs = {
  text: string
  /** Shown before the text. */
  icon?: ReactElement
  /** Other props of Paper's Snackbar, for example its `action`. */
  snackbarProps?: Partial<ComponentProps<typeof Snackbar>>
}

type SnackbarContextValue = {
  args: SnackbarArgs
  visible: boolean
  /** Shows a message. It replaces the message that is shown now. */
  showSnackbar: (args: SnackbarArgs) => void
  hideSnackbar: () => void
}

const SnackbarContext = createContext<SnackbarContextValue | null>(null)

export function useSnackbarContext() {
  const context = use(SnackbarContext)
  if (!context) throw new Error('useSnackbar must be used within a SnackbarProvider')
  return context
}

/** The app's only snackbar. It tells about work that runs in the background. */
export function SnackbarProvider({children}: PropsWithChildren) {
  const [args, setArgs] = useState<SnackbarArgs>({text: ''})
  const [visible, setVisible] = useState(false)
  const [messages, setMessages] = useState(0)

  const showSnackbar = (next: SnackbarArgs) => {
    setArgs(next)
    setVisible(true)
    setMessages(count => count + 1)
  }
  const hideSnackbar = () => setVisible(false)

  const {text, icon, snackbarProps} = args
  return (
    <SnackbarContext value={{args, visible, showSnackbar, hideSnackbar}}>
      {children}
      <Snackbar
        // Restarts the timer. Otherwise a new message would disappear when the time of the old message is over.
        key={messages}
        // The bar is dark in both themes.
        theme={lightTheme}
        duration={Snackbar.DURATION_SHORT}
        onDismiss={hideSnackbar}
        wrapperStyle={styles.place}
        testID="global-snackbar"
        visible={visible}
        {...snackbarProps}
        action={snackbarProps?.action && {contentStyle: styles.action, ...snackbarProps.action}}
      >
        <View style={styles.content}>
          {icon}
          <Text variant="bodyMedium" style={styles.text}>
            {text}
          </Text>
        </View>
      </Snackbar>
    </SnackbarContext>
  )
}

const styles = StyleSheet.create({
  // Many screens have their most important buttons at the lower edge. The snackbar must not cover them.
  place: {bottom: 80},
  action: {minHeight: MIN_TOUCH_SIZE},
  content: {flexDirection: 'row', alignItems: 'center', gap: 12},
  text: {flexShrink: 1, color: lightTheme.colors.surfaceVariant},
})
