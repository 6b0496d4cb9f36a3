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
  /** Stands before the text. */
  icon?: ReactElement
  /** Anything that Paper's snackbar takes, as its `action`. */
  snackbarProps?: Partial<ComponentProps<typeof Snackbar>>
}

type SnackbarContextValue = {
  args: SnackbarArgs
  visible: boolean
  /** Takes the place of the message that is up. */
  showSnackbar: (args: SnackbarArgs) => void
  hideSnackbar: () => void
}

const SnackbarContext = createContext<SnackbarContextValue | null>(null)

export function useSnackbarContext() {
  const context = use(SnackbarContext)
  if (!context) throw new Error('useSnackbar must be used within a SnackbarProvider')
  return context
}

/** The app's one snackbar, for work that goes on behind the screens. */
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
        // A message must not end with the time of the one that it replaced.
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
  // Leaves free what many screens have at their lower edge: the buttons that the user needs next.
  place: {bottom: 80},
  action: {minHeight: MIN_TOUCH_SIZE},
  content: {flexDirection: 'row', alignItems: 'center', gap: 12},
  text: {flexShrink: 1, color: lightTheme.colors.surfaceVariant},
})
