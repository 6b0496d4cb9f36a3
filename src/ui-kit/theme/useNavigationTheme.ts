import type {Theme} from '@react-navigation/native'

import {FONT_FAMILY as fontFamily} from './fontFamily'
import type {AppTheme} from './themes'
import {useAppTheme} from './useAppTheme'

export const navigationTheme = ({dark, colors}: AppTheme): Theme => ({
  dark,
  colors: {
    background: colors.background,
    card: colors.background,
    primary: colors.primary,
    text: colors.onBackground,
    border: colors.primaryContainer,
    notification: colors.primaryContainer,
  },
  fonts: {
    regular: {fontFamily, fontWeight: '400'},
    medium: {fontFamily, fontWeight: '500'},
    bold: {fontFamily, fontWeight: '600'},
    heavy: {fontFamily, fontWeight: '700'},
  },
})

export const useNavigationTheme = () => navigationTheme(useAppTheme())
