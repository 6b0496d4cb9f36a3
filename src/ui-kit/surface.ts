import {StyleSheet} from 'react-native'

import {darkTheme} from '@/ui-kit/theme/themes'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {colors} from './colors'

type SurfaceColors = Record<keyof typeof colors, string>

const {colors: dark} = darkTheme

/** On white, two colours of the palette are too pale for small letters. */
const lightColors: SurfaceColors = {
  ...colors,
  primaryBlue: colors.$color_primary_blue,
  subtitle: colors.cvGray700,
}

/** What turns dark with the panels. The rest of the palette can be read on both, or is a ground of its own. */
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
 * The kit's palette for panels (modals, cards, headers, lists) and for what is written and drawn on them. What lies
 * on a photo, a tag or a filled button takes its colour from `colors`, which no theme changes.
 */
export const useSurface = (): SurfaceColors => (useAppTheme().dark ? darkColors : lightColors)

/** Styles that need these colours, made once for each theme. The hook yields those of the current one. */
export function surfaceStyles<Styles extends StyleSheet.NamedStyles<Styles>>(
  makeStyles: (surface: SurfaceColors) => Styles & StyleSheet.NamedStyles<Styles>,
) {
  const lightStyles = StyleSheet.create(makeStyles(lightColors))
  const darkStyles = StyleSheet.create(makeStyles(darkColors))
  return function useStyles() {
    return useAppTheme().dark ? darkStyles : lightStyles
  }
}
