import {useState} from 'react'
import {Image, StyleSheet, View} from 'react-native'

import {CvLogoGearColorIcon} from '@/ui-kit/icons/iconKit'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

type Props = {
  uri: string
  /** Shown if the photo can't be loaded. */
  placeholder?: string
  size: number
  borderRadius: number
  testID?: string
}

/** An asset's photo. A gear is shown until the photo has loaded. */
export function PhotoFrame({uri, placeholder, size, borderRadius, testID}: Props) {
  const {colors} = useAppTheme()
  const [shownUri, setShownUri] = useState<string>()
  const [failedUri, setFailedUri] = useState<string>()
  const source = placeholder && failedUri === uri ? placeholder : uri
  return (
    <View
      style={[
        styles.frame,
        {width: size, height: size, borderRadius, backgroundColor: colors.surfaceVariant},
      ]}
      testID={testID}
    >
      {shownUri !== source && (
        <CvLogoGearColorIcon width={size / 2} height={size / 2} fill={colors.outline} />
      )}
      <Image
        source={{uri: source}}
        style={StyleSheet.absoluteFill}
        onLoad={() => setShownUri(source)}
        onError={() => setFailedUri(uri)}
      />
    </View>
  )
}

const styles = StyleSheet.create({
  frame: {alignItems: 'center', justifyContent: 'center', overflow: 'hidden'},
})
