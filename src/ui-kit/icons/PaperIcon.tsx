import {View} from 'react-native'
import Svg, {Path} from 'react-native-svg'

import {type RemixGlyphName, remixGlyphs} from './remixGlyph'

// The names that Paper's components draw by themselves, and those that screens hand to them.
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
 * Draws the icons that Paper's components ask for by name. Metro and Jest hand it to Paper in place of the icon font
 * that it looks for: the setting that Paper has for this doesn't reach all of its components.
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
