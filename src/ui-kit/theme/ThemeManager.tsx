import {createContext, type PropsWithChildren, use, useEffect, useState} from 'react'
import {StatusBar} from 'react-native'
import {ThemeProvider} from 'styled-components/native'

import {getItem, setItem, STORAGE_KEYS} from '@/config/deviceStore'
import {dialogs} from '@/platform/dialogs'

import {type AppTheme, darkTheme, lightTheme} from './themes'

type Choice = 'light' | 'dark'
type ThemeManagerContext = {theme: AppTheme; toggleTheme: () => void}

const Context = createContext<ThemeManagerContext>({theme: lightTheme, toggleTheme: () => {}})

/** Returns the current theme and the function that switches between light and dark. */
export const useThemeManagerContext = () => use(Context)

let forget = () => {}

/** Shows the light theme again, as for a user who has not chosen a theme yet. */
export const forgetTheme = () => forget()

/**
 * Gives the chosen theme to the styled components and to `useAppTheme`, and stores the choice. Paper gets the theme in
 * SignedInApp. The login screen does not use Paper, because loading Paper takes as long as loading everything else.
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
