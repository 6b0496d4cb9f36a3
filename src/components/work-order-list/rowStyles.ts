import {StyleSheet} from 'react-native'

import {normalizeText} from '@/ui-kit/normalizeText'
import {type AppTheme, darkTheme, lightTheme} from '@/ui-kit/theme/themes'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

const BUBBLE_SIZE = normalizeText(25)

const makeStyles = ({colors, fonts, spacing}: AppTheme) => {
  const text = {...fonts.bodyMedium, color: colors.onSurface}
  return StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      paddingVertical: spacing.sm,
      paddingHorizontal: spacing.md,
      borderTopWidth: spacing.sm, // a band between the rows
      borderTopColor: colors.surfaceVariant,
      backgroundColor: colors.surface,
    },
    content: {flex: 1, gap: spacing.xs},
    titleLine: {flexDirection: 'row', alignItems: 'center', gap: spacing.sm},
    text,
    bold: {...text, fontWeight: 'bold', flexShrink: 0},
    description: {...text, fontWeight: '300'},
    footer: {flexDirection: 'row', alignItems: 'center', gap: spacing.sm},
    asset: {...text, flex: 1},
    users: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      justifyContent: 'flex-end',
      maxWidth: '60%', // leaves room for the asset, even beside many users
      gap: spacing.xs,
      marginLeft: 'auto',
    },
    bubble: {
      width: BUBBLE_SIZE,
      height: BUBBLE_SIZE,
      borderRadius: BUBBLE_SIZE / 2,
      alignItems: 'center',
      justifyContent: 'center',
      backgroundColor: colors.surfaceVariant,
    },
    initials: {
      fontFamily: fonts.bodyMedium.fontFamily,
      fontSize: normalizeText(10),
      color: colors.onSurfaceVariant,
    },
  })
}

// The styles are made once for each theme, because every row of a long list needs them.
const light = makeStyles(lightTheme)
const dark = makeStyles(darkTheme)

export const useRowStyles = () => (useAppTheme().dark ? dark : light)
