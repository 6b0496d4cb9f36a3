import {useState} from 'react'
import {
  ActivityIndicator,
  Image,
  type ImageStyle,
  type ImageURISource,
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type ViewStyle,
} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {LayeredModal} from '@/ui-kit/modals/LayeredModal'

type Props = {
  source: ImageURISource
  visible?: boolean
  close?: () => void
  /** A caption. */
  text?: string
  imageStyle?: StyleProp<ImageStyle>
  overlayStyle?: StyleProp<ViewStyle>
}

/** One picture on the whole screen. A tap closes it. */
export function ImagePreview({source, visible = false, close, text, imageStyle, overlayStyle}: Props) {
  const [phase, setPhase] = useState<'loading' | 'shown' | 'failed'>('loading')
  return (
    <LayeredModal
      isVisible={visible}
      onBack={close}
      animationIn="fadeIn"
      animationOut="fadeOut"
      accessibilityLabel={text || 'Photo'}
    >
      <Pressable
        style={[styles.layer, overlayStyle]}
        onPress={close}
        accessibilityRole="button"
        accessibilityLabel="Close photo"
      >
        <Image
          source={source}
          resizeMode="contain"
          style={[styles.image, imageStyle]}
          onLoadStart={() => setPhase('loading')}
          onLoad={() => setPhase('shown')}
          onError={() => setPhase('failed')}
        />
        {phase === 'loading' && (
          <ActivityIndicator size="large" color={colors.white} style={StyleSheet.absoluteFill} aria-hidden />
        )}
        {phase === 'failed' && <Text style={styles.text}>The photo could not be loaded.</Text>}
        {text ? <Text style={[styles.text, styles.caption]}>{text}</Text> : null}
      </Pressable>
    </LayeredModal>
  )
}

const styles = StyleSheet.create({
  layer: {flex: 1, justifyContent: 'center'},
  image: {flex: 1, alignSelf: 'stretch'},
  text: {padding: 16, color: colors.white, fontSize: 16, textAlign: 'center'},
  caption: {height: 100},
})
