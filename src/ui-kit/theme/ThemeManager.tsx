import {createContext, type PropsWithChildren, use, useEffect, useState} from 'react'
import {StatusBar} from 'react-native'
import {ThemeProvider} from 'styled-components/native'

import {getItem, setItem, STORAGE_KEYS} from '@/config/deviceStore'
import {dialogs} from '@/platform/dialogs'

import {type AppTheme, darkTheme, lightTheme} from './themes'

type Choice = 'light' | 'dark'
type ThemeManagerContext = {theme: AppTheme; toggleTheme: () => void}

const Context = createContext<ThemeManagerContext>({theme: lightTheme, toggleTheme: () => {}})

/** The current theme, and the switch between light and dark. */
export const useThemeManagerContext = () => use(Context)

let forget = () => {}

/** Shows the light theme, as to somebody who has not chosen yet. */
export const forgetTheme = () => forget()

/**
 * Gives the chosen theme to the styled components and to `useAppTheme`, and remembers the choice. Paper gets it in
 * SignedInApp: the login screen is drawn without that kit, which would take as long as all the rest.
 */
export function ThemeManager({children}: PropsWithChildren) {
  const [choice, setChoice] = useState<Choice>('light')
  const theme = choice === 'light' ? lightTheme : darkTheme

  useEffect(() => {
    getItem(STORAGE_KEYS.THEME).then(stored => {
      if (stored === 'dark') setChoice('dark')
    })
    forget = () => setChoice('light')
  }, [])

  useEffect(() => dialogs.setTheme(choice), [choice])

  const toggleTheme = () => {
    const next = choice === 'light' ? 'dark' : 'light'
    void setItem(STORAGE_KEYS.THEME, next)
    setChoice(next)
  }

  return (
    <Context value={{theme, toggleTheme}}>
      <StatusBar
        barStyle={theme.dark ? 'light-content' : 'dark-content'}
        translucent
        backgroundColor="transparent"
      />
      <ThemeProvider theme={theme}>{children}</ThemeProvider>
    </Context>
  )
}

export default ThemeManager
