import {Dimensions, Platform} from 'react-native'

/** The first phones with a notch; later ones have other measures. */
export function isIphoneX() {
  if (Platform.OS !== 'ios' || Platform.isPad || Platform.isTV) return false
  const {width, height} = Dimensions.get('window')
  return width === 812 || height === 812
}
