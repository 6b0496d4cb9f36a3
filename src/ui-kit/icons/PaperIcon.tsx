import {View} from 'react-native'
import Svg, {Path} from 'react-native-svg'

import {type RemixGlyphName, remixGlyphs} from './remixGlyph'

// The icon names that Paper's components use themselves, and the names that screens pass to them.
const GLYPHS: Record<string, RemixGlyphName> = {
  alert: 'alertFill',
  'alert-outline': 'alertLine',
  'arrow-left': 'arrowLeftLine',
  'barcode-scan': 'barcodeLine',
  'calendar-today': 'calendarLine',
  calendar: 'calendarLine',
  camera: 'cameraLine',
  check: 'checkLine',
  'chevron-down': 'arrowDownSLine',
  'chevron-left': 'arrowLeftSLine',
  'chevron-right': 'arrowRightSLine',
  'chevron-up': 'arrowUpSLine',
  close: 'closeLine',
  'close-circle': 'closeCircleFill',
  'close-circle-outline': 'closeCircleLine',
  delete: 'deleteBinLine',
  'dots-vertical': 'more2Fill',
  image: 'imageLine',
  magnify: 'searchLine',
  'menu-down': 'arrowDownSFill',
  pencil: 'pencilLine',
  plus: 'addLine',
}

type Props = {name: string; color?: string; size: number; direction?: 'rtl' | 'ltr'; testID?: string}

/**
 * Draws the icons that Paper's components ask for by name. Metro and Jest give it to Paper instead of the icon font
 * that Paper looks for. Paper has a setting for this, but it does not reach all of its components.
 */
export default function PaperIcon({name, color = '#000', size, direction, testID}: Props) {
  return (
    <View
      style={{transform: [{scaleX: direction === 'rtl' ? -1 : 1}]}}
      pointerEvents="none"
      testID={testID}
      aria-hidden
    >
      <Svg width={size} height={size} viewBox="0 0 24 24">
        <Path d={remixGlyphs[GLYPHS[name] ?? 'questionLine']} fill={color} />
      </Svg>
    </View>
  )
}
