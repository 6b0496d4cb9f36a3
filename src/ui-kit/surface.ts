import {StyleSheet} from 'react-native'

import {darkTheme} from '@/ui-kit/theme/themes'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {colors} from './colors'

type SurfaceColors = Record<keyof typeof colors, string>

const {colors: dark} = darkTheme

/** The colours of the light theme. It replaces two colours that are too pale for small letters on white. */
const lightColors: SurfaceColors = {
  ...colors,
  primaryBlue: colors.$color_primary_blue,
  subtitle: colors.cvGray700,
}

/** The colours of the dark theme. The rest of the palette is readable on dark panels too, or is a background itself. */
const darkColors: SurfaceColors = {
  ...colors,
  primaryBackground: dark.surface,
  secondaryBackground: dark.surface,
  searchBar: dark.surfaceVariant,
  sectionHeader: dark.surfaceVariant,
  selectedListItem: dark.surfaceVariant,
  border: dark.outlineVariant,
  title: dark.onSurface,
  text: dark.onSurface,
  cvGray800: dark.onSurface,
  cvGray700: dark.onSurfaceVariant,
  subtitle: dark.onSurfaceVariant,
  primaryBlue: dark.primary,
  cvBlue200: dark.primaryContainer,
  negative: dark.error,
}

/**
 * Returns the colours for panels (modals, cards, headers, lists) and for the texts and icons on them, in the current
 * theme. For texts and icons on a photo, a tag or a filled button, use `colors`, which is the same in every theme.
 */
export const useSurface = (): SurfaceColors => (useAppTheme().dark ? darkColors : lightColors)

/** Makes styles with the colours of `useSurface`, once for each theme. Returns a hook that picks the current ones. */
export function surfaceStyles<Styles extends StyleSheet.NamedStyles<Styles>>(
  makeStyles: (surface: SurfaceColors) => Styles & StyleSheet.NamedStyles<Styles>,
) {
  const lightStyles = StyleSheet.create(makeStyles(lightColors))
  const darkStyles = StyleSheet.create(makeStyles(darkColors))
  return function useStyles() {
    return useAppTheme().dark ? darkStyles : lightStyles
  }
}
