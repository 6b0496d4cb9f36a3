import {type ComponentProps, createContext, type PropsWithChildren, use, useState} from 'react'
import {Snackbar, Text} from 'react-native-paper'

import {lightTheme} from '@/ui-kit/theme/themes'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

type SnackbarArgs = {
  text: string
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

const TOUCHABLE = {minHeight: MIN_TOUCH_SIZE}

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

  const {text, snackbarProps} = args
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
        testID="global-snackbar"
        visible={visible}
        {...snackbarProps}
        action={snackbarProps?.action && {contentStyle: TOUCHABLE, ...snackbarProps.action}}
      >
        <Text variant="bodyMedium" style={{color: lightTheme.colors.surfaceVariant}}>
          {text}
        </Text>
      </Snackbar>
    </SnackbarContext>
  )
}
