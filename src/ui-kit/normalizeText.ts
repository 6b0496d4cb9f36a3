import {Dimensions, PixelRatio} from 'react-native'

/** How much larger than its nominal size a text is drawn on a screen of this pixel ratio and window. */
export function textScale(pixelRatio: number, width: number, height: number) {
  if (pixelRatio < 2) return 1
  if (pixelRatio < 3) return width < 360 ? 0.95 : byHeight(height, 1, 1.15, 1.25)
  if (width <= 360) return 1
  return pixelRatio < 3.5 ? byHeight(height, 1.15, 1.2, 1.27) : byHeight(height, 1.2, 1.25, 1.4)
}

const byHeight = (height: number, short: number, middle: number, tall: number) =>
  height < 667 ? short : height <= 735 ? middle : tall

// Read once, so that texts keep their size when the device is turned.
const {width, height} = Dimensions.get('window')
const scale = textScale(PixelRatio.get(), width, height)

/** A font size, line height or other measure of text as it is drawn on this device. */
export const normalizeText = (size: number) => Math.round(size * scale)
