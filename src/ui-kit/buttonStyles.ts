import type {StyleProp, TextStyle, ViewStyle} from 'react-native'

import {borders, colors} from './colors'
import {normalizeText} from './normalizeText'
import {MIN_TOUCH_SIZE} from './Touchable'

export type ButtonType =
  'default' | 'primary' | 'secondary' | 'tertiary' | 'positive' | 'negative' | 'link' | 'text'
export type ButtonSize = 'default' | 'large' | 'small'

type Look = {background: string; border?: string; title: string; icon?: string; outlined?: OutlinedLook}
type OutlinedLook = {border: string; title: string; icon?: string}

const {$color_primary_blue: blue, $color_gray_700: darkGray, $color_gray_400: midGray} = colors

const primaryLook: Look = {
  background: blue,
  title: colors.white,
  icon: colors.white,
  outlined: {border: blue, title: blue, icon: colors.primary},
}

// If no icon colour is given, the icon uses its own default colour.
const LOOKS: Record<ButtonType, Look> = {
  default: primaryLook,
  primary: primaryLook,
  secondary: {
    background: colors.gray,
    border: colors.secondaryBackground,
    title: colors.blue,
    outlined: {border: midGray, title: blue},
  },
  tertiary: {background: darkGray, title: colors.white, outlined: {border: darkGray, title: blue}},
  positive: {
    background: colors.positive,
    title: colors.white,
    icon: colors.white,
    outlined: {border: colors.positive, title: colors.positive, icon: colors.positive},
  },
  negative: {
    background: colors.negative,
    title: colors.white,
    icon: colors.white,
    outlined: {border: colors.negative, title: colors.negative, icon: colors.negative},
  },
  link: {background: 'transparent', title: colors.link, icon: colors.link},
  text: {background: 'transparent', title: colors.black, icon: colors.black},
}

const PENDING_COLORS: Partial<Record<ButtonType, string>> = {
  primary: colors.$color_gray_100,
  secondary: colors.$color_gray_900,
}

const CONTAINER: ViewStyle = {
  flexDirection: 'row',
  alignItems: 'center',
  justifyContent: 'center',
  borderRadius: borders.radius,
  borderWidth: 1,
  padding: 8,
  minHeight: MIN_TOUCH_SIZE,
}
const TITLE: TextStyle = {
  color: colors.black,
  fontSize: normalizeText(16),
  fontWeight: '600',
  lineHeight: normalizeText(17.5),
  flexShrink: 1,
  textAlign: 'center',
}

const SIZES: Record<ButtonSize, {container?: ViewStyle; title?: TextStyle; icon: number}> = {
  default: {icon: 22},
  large: {
    container: {paddingVertical: 15},
    title: {fontSize: normalizeText(20), lineHeight: normalizeText(24)},
    icon: 24,
  },
  small: {
    container: {paddingVertical: 5, minHeight: undefined},
    title: {fontSize: 14, paddingHorizontal: 5},
    icon: 20,
  },
}

/** The smallest height of a small button. It is less than a finger needs, so the touch area must be larger. */
export const SMALL_BUTTON_HEIGHT = 2 * (5 + 1) + normalizeText(17.5)

const FADED = {opacity: 0.65}
const ROUNDED = {borderRadius: 20}

type Options = {
  buttonType: ButtonType
  outline: boolean
  size: ButtonSize
  disabled: boolean
  rounded: boolean
  containerStyle?: StyleProp<ViewStyle>
  textStyle?: StyleProp<TextStyle>
}

/** Returns the styles of a button and of its title. Later entries override earlier ones. */
export function getStyles({
  buttonType,
  outline,
  size,
  disabled,
  rounded,
  containerStyle,
  textStyle,
}: Options) {
  const look: Look | undefined = LOOKS[buttonType]
  const outlined = outline ? look?.outlined : undefined
  const container: StyleProp<ViewStyle>[] = [
    CONTAINER,
    look && {backgroundColor: look.background, borderColor: look.border ?? look.background},
    SIZES[size].container,
    outlined && {backgroundColor: 'transparent', borderColor: outlined.border},
    disabled && FADED,
    rounded && ROUNDED,
    containerStyle,
  ]
  const title: StyleProp<TextStyle>[] = [
    TITLE,
    look && {color: look.title},
    SIZES[size].title,
    outlined && {color: outlined.title},
    disabled && FADED,
    textStyle,
  ]
  return {container: container.filter(Boolean), title: title.filter(Boolean)}
}

export function getIconColor({
  buttonType,
  outline,
  iconColor,
}: {
  buttonType: ButtonType
  outline: boolean
  iconColor?: string
}) {
  const look: Look | undefined = LOOKS[buttonType]
  return iconColor ?? (outline && look?.outlined ? look.outlined.icon : look?.icon)
}

export const getIconSize = (size: ButtonSize) => SIZES[size].icon

/**
 * Returns the colour of the spinner. If the design has no colour for it, this is the title's colour, because the
 * platform's default colour can't be seen on some buttons.
 */
export function getPendingColor(buttonType: ButtonType, outline: boolean) {
  const look: Look | undefined = LOOKS[buttonType]
  if (outline && look?.outlined) return look.outlined.title
  return PENDING_COLORS[buttonType] ?? look?.title
}
