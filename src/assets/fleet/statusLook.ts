import type {AppTheme} from '@/ui-kit/theme/themes'

type Role = Exclude<keyof AppTheme['colors'], 'elevation'>
type Look = {ground: Role; text: Role; border: Role}

/** The theme's colours for the colour names that the service gives to statuses. */
const LOOKS: Record<string, Look> = {
  hollow: {ground: 'surface', text: 'outline', border: 'outline'},
  primary: {ground: 'primary', text: 'onPrimary', border: 'primaryContainer'},
  success: {ground: 'success', text: 'onSuccess', border: 'onSuccessContainer'},
  accent: {ground: 'accent', text: 'onAccent', border: 'onAccentContainer'},
  warning: {ground: 'warning', text: 'onWarning', border: 'onWarningContainer'},
  danger: {ground: 'error', text: 'onError', border: 'onErrorContainer'},
}
const NEUTRAL_CHIP: Look = {ground: 'surfaceVariant', text: 'onSurfaceVariant', border: 'outlineVariant'}
const NEUTRAL_MARKER: Look = {ground: 'inverseSurface', text: 'inverseOnSurface', border: 'outline'}

const lookOf = (color: string | null | undefined, neutral: Look) =>
  color && Object.hasOwn(LOOKS, color) ? LOOKS[color] : neutral

/** Returns the colours of a status for a marker on the map: the disc, and the symbol on it. */
export function getColorFromStatus(color: string | null | undefined, {colors}: AppTheme) {
  const {ground, text} = lookOf(color, NEUTRAL_MARKER)
  return {marker: colors[ground], label: colors[text]}
}

/** Returns the colours of a status for its label in the list. */
export function getChipColors(color: string | null | undefined, {colors}: AppTheme) {
  const {ground, text, border} = lookOf(color, NEUTRAL_CHIP)
  return {backgroundColor: colors[ground], color: colors[text], borderColor: colors[border]}
}
