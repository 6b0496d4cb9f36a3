import type {ComponentProps} from 'react'
import {View} from 'react-native'
import type {PaperProvider} from 'react-native-paper'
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

type Settings = NonNullable<ComponentProps<typeof PaperProvider>['settings']>
type Props = Parameters<NonNullable<Settings['icon']>>[0]

function PaperIcon({name, color = '#000', size, direction, testID}: Props) {
  return (
    <View
      style={{transform: [{scaleX: direction === 'rtl' ? -1 : 1}]}}
      pointerEvents="none"
      testID={testID}
      aria-hidden
    >
      <Svg width={size} height={size} viewBox="0 0 24 24">
        <Path d={remixGlyphs[GLYPHS[String(name)] ?? 'questionLine']} fill={color} />
      </Svg>
    </View>
  )
}

/**
 * For `PaperProvider`: draws the icons that Paper's components ask for by name, in place of its icon font.
 * Paper calls this as a plain function, which a component may not be.
 */
export const paperSettings: Settings = {icon: props => <PaperIcon {...props} />}
