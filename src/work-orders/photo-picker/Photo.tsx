import {memo} from 'react'
import {Image, type StyleProp, StyleSheet, View, type ViewStyle} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {useSurface} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import type {PhotoUploadFile} from '@/uploads/photoFiles'

const BADGE_SIZE = 26

type Props = {
  item: PhotoUploadFile
  /** Screen readers say this number, because the names of camera photos don't help users. */
  position: number
  onPress: (photo: PhotoUploadFile) => void
  selected?: boolean
  /** The icon in the corner of a chosen photo. */
  icon?: string
  iconColor?: string
  /** Where a press counts: on the whole photo, or only on its icon. */
  touchLocation?: 'image' | 'icon'
  style?: StyleProp<ViewStyle>
}

export const Photo = memo(function Photo({
  item,
  position,
  onPress,
  selected = false,
  icon = '',
  iconColor = '',
  touchLocation = 'image',
  style,
}: Props) {
  const {border} = useSurface()
  const press = () => onPress(item)
  const badge = selected && <Icon name={icon} type="light" size={BADGE_SIZE} color={iconColor} />
  const picture = (
    <Image
      source={{uri: item.uri}}
      style={[styles.picture, {backgroundColor: border}]}
      accessibilityIgnoresInvertColors
    />
  )

  if (touchLocation === 'icon') {
    return (
      <View style={[styles.photo, style]}>
        {picture}
        {badge && (
          <Touchable
            style={styles.badge}
            drawnWidth={BADGE_SIZE}
            drawnHeight={BADGE_SIZE}
            makesWay
            onPress={press}
            accessibilityLabel={`Remove photo ${position}`}
          >
            {badge}
          </Touchable>
        )}
      </View>
    )
  }
  return (
    <Touchable
      style={[styles.photo, style]}
      onPress={press}
      accessibilityRole="checkbox"
      aria-checked={selected}
      accessibilityLabel={`Photo ${position}`}
    >
      {picture}
      {badge && <View style={styles.badge}>{badge}</View>}
    </Touchable>
  )
})

const styles = StyleSheet.create({
  photo: {margin: 2},
  picture: {width: '100%', height: '100%'},
  badge: {
    position: 'absolute',
    top: 4,
    right: 4,
    borderRadius: BADGE_SIZE / 2,
    backgroundColor: colors.slate,
  },
})
