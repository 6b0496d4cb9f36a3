import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native'

import {colors} from './colors'
import {Icon, type IconName, spokenName} from './Icon'
import {useInsets} from './insets'
import {normalizeText} from './normalizeText'
import {surfaceStyles} from './surface'
import {MIN_TOUCH_SIZE, Touchable} from './Touchable'

const HEADER_HEIGHT = 60
const NAVIGATION_ICON_SIZE = 24
const ICON_COLOR = colors.primary

type TitleProps = {
  title?: string
  titleNumberOfLines?: number
  titleStyle?: StyleProp<TextStyle>
  subtitle?: string
  subtitleNumberOfLines?: number
  subtitleStyle?: StyleProp<TextStyle>
}

type Action = {
  IconName?: IconName | (string & {})
  IconColor?: string
  IconStyle?: StyleProp<ViewStyle>
  Title?: string
  TitleStyle?: StyleProp<TextStyle>
  OnPress?: () => void
  ContainerStyle?: StyleProp<ViewStyle>
}
type LeftActionProps = {[Key in keyof Action as `leftAction${Key}`]: Action[Key]}
type RightActionProps = {[Key in keyof Action as `rightAction${Key}`]: Action[Key]}

export type HeaderProps = TitleProps &
  LeftActionProps &
  RightActionProps & {containerStyle?: StyleProp<ViewStyle>; wrapperStyle?: StyleProp<ViewStyle>}

/** A bar of fixed height for the top of a screen or a modal. */
export function Header({containerStyle, wrapperStyle, ...props}: HeaderProps) {
  const styles = useStyles()
  const {top, left, right} = useInsets()
  return (
    <View style={[styles.wrapper, {paddingTop: top, paddingLeft: left, paddingRight: right}, wrapperStyle]}>
      <View style={[styles.row, containerStyle]}>
        <HeaderLeftAction {...props} />
        <HeaderTitle {...props} />
        <HeaderRightAction {...props} />
      </View>
    </View>
  )
}

function HeaderLeftAction({
  leftActionIconName,
  leftActionIconColor = ICON_COLOR,
  leftActionIconStyle,
  leftActionTitle,
  leftActionTitleStyle,
  leftActionOnPress,
  leftActionContainerStyle,
}: LeftActionProps) {
  const styles = useStyles()
  if (!leftActionIconName && !leftActionTitle) return <HeaderSpacer />
  return (
    <Touchable
      style={[styles.action, leftActionContainerStyle]}
      onPress={leftActionOnPress}
      accessibilityLabel={leftActionTitle || spokenName(leftActionIconName ?? '')}
    >
      {leftActionIconName ? (
        <Icon
          name={leftActionIconName}
          color={leftActionIconColor}
          size={NAVIGATION_ICON_SIZE}
          iconStyle={leftActionIconStyle}
        />
      ) : null}
      {leftActionTitle ? (
        <Text numberOfLines={1} style={[styles.actionTitle, {paddingLeft: 2}, leftActionTitleStyle]}>
          {leftActionTitle}
        </Text>
      ) : null}
    </Touchable>
  )
}

function HeaderRightAction({
  rightActionIconName,
  rightActionIconColor = ICON_COLOR,
  rightActionIconStyle,
  rightActionTitle,
  rightActionTitleStyle,
  rightActionOnPress,
  rightActionContainerStyle,
}: RightActionProps) {
  const styles = useStyles()
  if (!rightActionIconName && !rightActionTitle) return <HeaderSpacer />
  return (
    <Touchable
      style={[styles.action, {justifyContent: 'flex-end'}, rightActionContainerStyle]}
      onPress={rightActionOnPress}
      accessibilityLabel={rightActionTitle || spokenName(rightActionIconName ?? '')}
    >
      {rightActionTitle ? (
        <Text numberOfLines={1} style={[styles.actionTitle, {paddingRight: 2}, rightActionTitleStyle]}>
          {rightActionTitle}
        </Text>
      ) : null}
      {rightActionIconName ? (
        <Icon
          name={rightActionIconName}
          color={rightActionIconColor}
          size={NAVIGATION_ICON_SIZE}
          iconStyle={rightActionIconStyle}
        />
      ) : null}
    </Touchable>
  )
}

function HeaderTitle({
  title,
  titleNumberOfLines = 1,
  titleStyle,
  subtitle,
  subtitleNumberOfLines = 1,
  subtitleStyle,
}: TitleProps) {
  const styles = useStyles()
  const titleText = (style: StyleProp<TextStyle>) => (
    <Text
      accessibilityRole="header"
      numberOfLines={titleNumberOfLines}
      style={[styles.title, style, titleStyle]}
    >
      {title}
    </Text>
  )
  if (!subtitle) return titleText({flex: 2})
  return (
    <View style={styles.titles}>
      {titleText({flexGrow: 1})}
      <Text numberOfLines={subtitleNumberOfLines} style={[styles.subtitle, subtitleStyle]}>
        {subtitle}
      </Text>
    </View>
  )
}

/** Keeps the place of a missing action, so that the title stays in the middle. */
const HeaderSpacer = () => <Text style={{flex: 1, width: NAVIGATION_ICON_SIZE}} />

const useStyles = surfaceStyles(colors => ({
  wrapper: {
    backgroundColor: colors.primaryBackground,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  row: {
    height: HEADER_HEIGHT,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    paddingHorizontal: 5,
    paddingTop: 10,
    backgroundColor: colors.primaryBackground,
  },
  action: {flex: 1, flexDirection: 'row', alignItems: 'center', minHeight: MIN_TOUCH_SIZE},
  actionTitle: {flexShrink: 1, color: ICON_COLOR, fontSize: normalizeText(14)},
  titles: {alignItems: 'center', justifyContent: 'center', marginHorizontal: 'auto', maxWidth: '60%'},
  title: {
    color: colors.title,
    fontSize: normalizeText(15),
    fontWeight: '600',
    textAlign: 'center',
    paddingHorizontal: 2,
  },
  subtitle: {
    flexGrow: 1,
    color: colors.subtitle,
    fontSize: normalizeText(11),
    fontWeight: '400',
    textAlign: 'center',
    paddingHorizontal: 2,
  },
}))
