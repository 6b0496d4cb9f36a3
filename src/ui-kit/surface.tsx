import type {PropsWithChildren} from 'react'
import {ThemeProvider as PaperThemeProvider} from 'react-native-paper'
import {ThemeProvider} from 'styled-components/native'

import {lightTheme} from '@/app/theme/themes'
import {useAppTheme} from '@/app/theme/useAppTheme'

import {colors} from './colors'

/** The kit's panels stay white in the dark theme, so what lies on them is drawn with the light one. */
export function LightSurface({children}: PropsWithChildren) {
  return (
    <PaperThemeProvider theme={lightTheme}>
      <ThemeProvider theme={lightTheme}>{children}</ThemeProvider>
    </PaperThemeProvider>
  )
}

/** The kit's black for texts and glyphs without a panel of their own; light on the app's dark surfaces. */
export function useInk() {
  const theme = useAppTheme()
  return theme.dark ? theme.colors.onSurface : colors.black
}
