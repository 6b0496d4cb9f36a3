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
type Side = 'left' | 'right'
type ActionProps = {[Key in keyof Action as `${Side}Action${Key}`]: Action[Key]}

export type HeaderProps = TitleProps &
  ActionProps & {containerStyle?: StyleProp<ViewStyle>; wrapperStyle?: StyleProp<ViewStyle>}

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

const HeaderLeftAction = (props: ActionProps) => <HeaderAction side="left" {...props} />
const HeaderRightAction = (props: ActionProps) => <HeaderAction side="right" {...props} />

/** The button at one end of the header. Its icon is at the outer edge, its text beside the icon. */
function HeaderAction({side, ...props}: ActionProps & {side: Side}) {
  const styles = useStyles()
  const own = <Key extends keyof Action>(key: Key) => props[`${side}Action${key}`] as Action[Key]
  const [name, title] = [own('IconName'), own('Title')]
  if (!name && !title) return <HeaderSpacer />

  const isLeft = side === 'left'
  const icon = name ? (
    <Icon
      name={name}
      color={own('IconColor') ?? ICON_COLOR}
      size={NAVIGATION_ICON_SIZE}
      iconStyle={own('IconStyle')}
    />
  ) : null
  return (
    <Touchable
      style={[styles.action, !isLeft && {justifyContent: 'flex-end'}, own('ContainerStyle')]}
      onPress={own('OnPress')}
      accessibilityLabel={title || spokenName(name ?? '')}
    >
      {isLeft && icon}
      {title ? (
        <Text
          numberOfLines={1}
          style={[styles.actionTitle, isLeft ? {paddingLeft: 2} : {paddingRight: 2}, own('TitleStyle')]}
        >
          {title}
        </Text>
      ) : null}
      {!isLeft && icon}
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
const HeaderSpacer = () => <View style={{flex: 1, width: NAVIGATION_ICON_SIZE}} />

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
