import {useState} from 'react'
import {Image as Picture, StyleSheet, Text, View} from 'react-native'

import type {UserRecord} from '@/api-types/people'
import {ProgressBar} from '@/ui-kit/ProgressBar'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import type {LogPhoto} from './updateLog'

type Props = {
  image: LogPhoto
  myUser: Partial<UserRecord>
  /** "Photo 2 of 3" */
  label: string
  onPress: () => void
  onLongPress: () => void
}

/** Shows a photo as wide as the log. Only the user who uploaded it can delete it. */
export function Image({image, myUser, label, onPress, onLongPress}: Props) {
  const styles = useStyles()
  const [percentage, setPercentage] = useState(0)
  const [outcome, setOutcome] = useState<'shown' | 'failed'>()
  const isOwn = image.creator?.user_id === myUser.user_id
  return (
    <Touchable
      style={styles.photo}
      onPress={onPress}
      onLongPress={isOwn ? onLongPress : undefined}
      accessibilityLabel={label}
    >
      <Picture
        source={{uri: image.image_url}}
        style={StyleSheet.absoluteFill}
        onProgress={({nativeEvent: {loaded, total}}) => setPercentage(total > 0 ? (100 * loaded) / total : 0)}
        onLoad={() => setOutcome('shown')}
        onError={() => setOutcome('failed')}
      />
      {outcome === 'failed' && <Text style={styles.text}>The photo could not be loaded.</Text>}
      {!outcome && (
        <View style={styles.progress}>
          <ProgressBar percentage={percentage} accessibilityLabel="Loading photo" />
        </View>
      )}
    </Touchable>
  )
}

const useStyles = surfaceStyles(colors => ({
  photo: {
    minHeight: 120,
    aspectRatio: 16 / 9,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: 4,
    overflow: 'hidden',
    backgroundColor: colors.sectionHeader,
  },
  progress: {width: 50},
  text: {...typography.textS, color: colors.cvGray700, textAlign: 'center'},
}))
