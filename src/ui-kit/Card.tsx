import type {PropsWithChildren, ReactNode} from 'react'
import {type StyleProp, StyleSheet, Text, type TextStyle, View, type ViewStyle} from 'react-native'

import {shadowContainer} from './colors'
import {Icon, type IconName, spokenName} from './Icon'
import {normalizeText} from './normalizeText'
import {surfaceStyles, useSurface} from './surface'
import {MIN_TOUCH_SIZE, Touchable} from './Touchable'

type CardProps = PropsWithChildren<{
  /** For several cards below each other. The card then has no shadow and no space below it. */
  isInColumn?: boolean
  containerStyles?: StyleProp<ViewStyle>
  cardContainerStyles?: StyleProp<ViewStyle>
}>

/** A raised panel for one section of a screen. */
export function Card({isInColumn = false, containerStyles, cardContainerStyles, children}: CardProps) {
  const styles = useStyles()
  return (
    <View style={[styles.card, isInColumn && {marginBottom: 0}, containerStyles]}>
      <View style={[styles.surface, isInColumn && {shadowOpacity: 0}, cardContainerStyles]}>{children}</View>
    </View>
  )
}

type CardHeaderProps = PropsWithChildren<{
  title?: string
  subtitle?: string
  leftIcon?: IconName | (string & {})
  rightActionText?: string
  rightIcon?: IconName | (string & {})
  rightActionOnPress?: () => void
  cardHeaderStyles?: StyleProp<ViewStyle>
}>

/** The first row of a card. If it has children, they replace the title, the icons and the action. */
function CardHeader({
  title,
  subtitle,
  leftIcon,
  rightActionText,
  rightIcon,
  rightActionOnPress,
  cardHeaderStyles,
  children,
}: CardHeaderProps) {
  const styles = useStyles()
  const colors = useSurface()
  if (children) return <View style={[styles.rule, styles.header, cardHeaderStyles]}>{children}</View>

  const action = (
    <>
      {rightActionText ? <Text style={styles.actionText}>{rightActionText}</Text> : null}
      {rightIcon ? (
        <Icon
          name={rightIcon}
          type="light"
          size={24}
          color={rightActionOnPress ? colors.primary : colors.cvGray700}
          containerStyle={rightActionOnPress && {padding: 5}}
        />
      ) : null}
    </>
  )
  return (
    <View style={[styles.rule, styles.header, cardHeaderStyles]}>
      <View style={styles.headerLeft}>
        {leftIcon ? (
          <Icon
            name={leftIcon}
            type="light"
            size={24}
            color={colors.cvGray700}
            containerStyle={{paddingRight: 15}}
          />
        ) : null}
        {title ? (
          <View style={styles.titles}>
            <Text style={styles.title} accessibilityRole="header">
              {title}
            </Text>
            {subtitle ? <Text style={styles.subtitle}>{subtitle}</Text> : null}
          </View>
        ) : null}
      </View>
      {rightActionOnPress ? (
        <Touchable
          style={styles.headerRight}
          onPress={rightActionOnPress}
          accessibilityLabel={rightActionText || spokenName(rightIcon ?? '')}
        >
          {action}
        </Touchable>
      ) : (
        <View style={styles.headerRight}>{action}</View>
      )}
    </View>
  )
}

type LineItemProps = {
  label?: ReactNode
  value?: ReactNode
  /** Called when the value is pressed. The label can't be pressed. */
  onPress?: () => void
  hideBottomBorder?: boolean
  labelNumberOfLines?: number
  valueNumberOfLines?: number
  containerStyles?: StyleProp<ViewStyle>
  leftSideStyles?: StyleProp<ViewStyle>
  rightSideStyles?: StyleProp<ViewStyle>
  labelStyles?: StyleProp<TextStyle>
  valueStyles?: StyleProp<TextStyle>
}

function LineItem({
  label,
  value,
  onPress,
  hideBottomBorder = false,
  labelNumberOfLines = 1,
  valueNumberOfLines = 1,
  containerStyles,
  leftSideStyles,
  rightSideStyles,
  labelStyles,
  valueStyles,
}: LineItemProps) {
  const styles = useStyles()
  const isText = typeof value === 'string' || typeof value === 'number'
  const valueText = (
    <Text
      numberOfLines={valueNumberOfLines}
      ellipsizeMode="tail"
      style={[styles.value, onPress && styles.link, valueStyles]}
    >
      {value}
    </Text>
  )
  return (
    <View
      style={[styles.rule, styles.line, hideBottomBorder && {borderBottomWidth: 0}, containerStyles]}
      accessible={!onPress && isText}
    >
      {/* If the value can be pressed, its own accessibility label contains this label. */}
      <View style={[styles.lineLeft, leftSideStyles]} aria-hidden={onPress && isText}>
        <Text numberOfLines={labelNumberOfLines} ellipsizeMode="tail" style={[styles.label, labelStyles]}>
          {label}
        </Text>
      </View>
      <View style={[styles.lineRight, rightSideStyles]}>
        {onPress ? (
          <Touchable
            style={styles.valueTarget}
            onPress={onPress}
            drawnHeight={VALUE_HEIGHT}
            accessibilityLabel={isText ? `${label}: ${value}` : undefined}
          >
            {valueText}
          </Touchable>
        ) : (
          valueText
        )}
      </View>
    </View>
  )
}

Card.Header = CardHeader
Card.LineItem = LineItem

/** The height of the smallest text that is used as a value. */
const VALUE_HEIGHT = 14

const useStyles = surfaceStyles(colors => ({
  card: {margin: 15},
  surface: {...shadowContainer, borderColor: colors.border, backgroundColor: colors.primaryBackground},
  rule: {borderBottomWidth: StyleSheet.hairlineWidth, borderBottomColor: colors.border},
  header: {flexDirection: 'row', justifyContent: 'space-between'},
  headerLeft: {flex: 1, flexDirection: 'row', alignItems: 'center', padding: 15, paddingRight: 0},
  titles: {flexShrink: 1},
  title: {color: colors.cvGray800, fontSize: normalizeText(14), fontWeight: '600'},
  subtitle: {color: colors.cvGray700, fontSize: normalizeText(12), fontWeight: '400'},
  headerRight: {
    alignItems: 'flex-end',
    justifyContent: 'center',
    minHeight: MIN_TOUCH_SIZE,
    padding: 15,
    paddingLeft: 0,
  },
  actionText: {color: colors.primaryBlue, fontSize: normalizeText(11), fontWeight: '400'},
  line: {
    flexDirection: 'row',
    justifyContent: 'space-between',
    marginLeft: 15,
    padding: 15,
    paddingLeft: 0,
  },
  lineLeft: {flex: 1, alignItems: 'flex-start', justifyContent: 'center'},
  lineRight: {flex: 1, alignItems: 'flex-end', justifyContent: 'center'},
  label: {color: colors.cvGray800, fontSize: normalizeText(14), fontWeight: '600'},
  value: {color: colors.cvGray800, fontSize: normalizeText(14), fontWeight: '400', textAlign: 'right'},
  // As wide as its column, because a short value would be hard to press.
  valueTarget: {alignSelf: 'stretch', alignItems: 'flex-end'},
  link: {color: colors.primaryBlue},
}))
