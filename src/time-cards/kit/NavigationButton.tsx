import {Text, View} from 'react-native'

import {Icon} from '@/components/Icon'
import {surfaceStyles, useSurface} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

type Props = {
  title: string
  onPress: () => void
  disabled?: boolean
  /** "naked" is for the head of a card: the row has no frame. */
  styleVariation?: 'naked'
  subTitle?: {title: string; iconName: string}
}

/** A row that opens another screen. */
export function NavigationButton({title, onPress, disabled = false, styleVariation, subTitle}: Props) {
  const styles = useStyles()
  const {text, cvGray700} = useSurface()
  const isNaked = styleVariation === 'naked'
  return (
    <Touchable
      style={[styles.row, !isNaked && styles.framed]}
      onPress={onPress}
      disabled={disabled}
      testID="navigationButton"
    >
      <View style={styles.texts}>
        <Text style={[styles.title, isNaked && styles.bold]}>{title}</Text>
        {subTitle && (
          <View style={styles.subTitle}>
            <Icon name={subTitle.iconName} size={12} color={cvGray700} />
            <Text style={styles.subTitleText}>{subTitle.title}</Text>
          </View>
        )}
      </View>
      <Icon name="ri-arrow-right-s-line" size={24} color={text} />
    </Touchable>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 8,
    minHeight: MIN_TOUCH_SIZE,
    paddingVertical: 8,
    paddingLeft: 12,
    paddingRight: 8,
  },
  framed: {
    margin: 8,
    borderWidth: 1,
    borderRadius: 4,
    borderColor: colors.border,
    backgroundColor: colors.primaryBackground,
  },
  texts: {flex: 1, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: 8},
  title: {...typography.textS, color: colors.text},
  bold: typography.bold,
  subTitle: {flexDirection: 'row', alignItems: 'center', gap: 4},
  subTitleText: {...typography.textS, ...typography.bold, color: colors.cvGray700},
}))
