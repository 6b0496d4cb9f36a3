import {Text, View} from 'react-native'

import {useLocation} from '@/components/location/LocationContext'
import {colors} from '@/ui-kit/colors'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

export const LOCATION_ERROR_WARNING_COPY =
  "Your location couldn't be found, you can still clock in but your location will not be recorded"

/** Warns the user that their position is unknown. They can still clock in. */
export function NoLocationWarning() {
  const styles = useStyles()
  const {errorMessage} = useLocation()
  if (!errorMessage) return null
  return (
    <View style={styles.box} testID="no-location-warning-wrapper">
      <Text style={styles.title}>Just a heads-up...</Text>
      <Text style={styles.text}>
        {LOCATION_ERROR_WARNING_COPY}. {errorMessage}
      </Text>
    </View>
  )
}

const useStyles = surfaceStyles(surface => ({
  box: {
    margin: 16,
    overflow: 'hidden',
    borderWidth: 1,
    borderRadius: 4,
    borderColor: colors.$color_primary_yellow,
  },
  title: {
    ...typography.textS,
    ...typography.semiBold,
    padding: 4,
    backgroundColor: colors.$color_primary_yellow,
    color: colors.$color_primary_black,
    textAlign: 'center',
  },
  text: {...typography.textXS, padding: 8, color: surface.text},
}))
