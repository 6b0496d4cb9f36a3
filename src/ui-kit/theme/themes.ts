import {configureFonts, type MD3Theme} from 'react-native-paper'

import {type AppColors, dark, light} from './colors'
import {FONT_FAMILY} from './fontFamily'

export {COLOR_SCALE, COLOR_SHADE, dark, light} from './colors'

export const spacing = {xs: 4, sm: 8, md: 16, lg: 24, xl: 32, xxl: 40, xxxl: 48} as const

export type AppTheme = Omit<MD3Theme, 'colors'> & {
  version: 3
  mode: 'adaptive'
  colors: AppColors
  spacing: typeof spacing
}

// Styled components receive the theme as "theme".
declare module 'styled-components/native' {
  // eslint-disable-next-line @typescript-eslint/no-empty-object-type
  export interface DefaultTheme extends AppTheme {}
}

const typeScale = configureFonts({config: {fontFamily: FONT_FAMILY}})
const bold = {fontWeight: 'bold'} as const

const fonts = {
  ...typeScale,
  titleLarge: {...typeScale.titleLarge, ...bold},
  titleMedium: {...typeScale.titleMedium, ...bold},
  titleSmall: {...typeScale.titleSmall, ...bold},
}

/** Makes the lowest surface transparent. Otherwise Paper's icon buttons have a white circle on a coloured bar. */
const withClearGround = (colors: AppColors): AppColors => ({
  ...colors,
  elevation: {...colors.elevation, level0: 'transparent'},
})

const themeOf = (variant: 'light' | 'dark'): AppTheme => ({
  dark: variant === 'dark',
  isV3: true,
  version: 3,
  mode: 'adaptive',
  roundness: 4,
  colors: withClearGround(variant === 'dark' ? dark : light),
  animation: {scale: 1},
  spacing,
  fonts,
})

export const lightTheme = themeOf('light')
export const darkTheme = themeOf('dark')
