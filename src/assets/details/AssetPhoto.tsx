import {StyleSheet, Text, View} from 'react-native'

import {getImageUrl} from '@/api/rules/getImageUrl'
import type {AssetRecord} from '@/api-types/assets'
import {PhotoFrame} from '@/assets/PhotoFrame'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {ImagePreviewWrapper} from './ImagePreviewWrapper'

type Props = {
  asset?: Partial<AssetRecord>
  /** Draws a smaller photo, for lists. */
  isListItem?: boolean
  showPhotoPreviewIfPressed?: boolean
  imagePreviewOnPress?: () => void
}

const BADGES = {M: 'Serviced for another company', R: 'On rent'}
const badgeOf = ({isMsp, rental_id}: Partial<AssetRecord>) => (isMsp ? 'M' : rental_id ? 'R' : undefined)

export function AssetPhoto({asset = {}, isListItem, showPhotoPreviewIfPressed, imagePreviewOnPress}: Props) {
  const {colors} = useAppTheme()
  const size = isListItem ? 55 : 65
  const badge = badgeOf(asset)

  const photo = (
    <View style={{width: size, height: size}}>
      <PhotoFrame uri={getImageUrl(asset)} size={size} borderRadius={size / 2} />
      {badge && (
        <View style={[styles.badge, {left: isListItem ? 40 : 47, borderColor: colors.surface}]}>
          <Text style={styles.letter} accessibilityLabel={BADGES[badge]}>
            {badge}
          </Text>
        </View>
      )}
    </View>
  )
  if (!showPhotoPreviewIfPressed) return photo
  // Leave out the smaller copies: on the whole screen, they would be blurred.
  const {filename, large} = asset.photo ?? {}
  return (
    <ImagePreviewWrapper
      uri={getImageUrl({...asset, photo: {filename, large}})}
      imagePreviewOnPress={imagePreviewOnPress}
    >
      {photo}
    </ImagePreviewWrapper>
  )
}

const styles = StyleSheet.create({
  badge: {
    position: 'absolute',
    top: -3,
    width: 24,
    height: 24,
    alignItems: 'center',
    justifyContent: 'center',
    borderWidth: 3,
    borderRadius: 12,
    backgroundColor: '#57636F',
  },
  letter: {color: '#FFFFFF', fontSize: 8, fontWeight: 'bold'},
})
