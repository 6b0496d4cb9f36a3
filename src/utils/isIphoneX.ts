import {Dimensions, Platform} from 'react-native'

/** Whether this is one of the first iPhones with a notch. Later ones have other sizes and are not found here. */
export function isIphoneX() {
  if (Platform.OS !== 'ios' || Platform.isPad || Platform.isTV) return false
  const {width, height} = Dimensions.get('window')
  return width === 812 || height === 812
}
