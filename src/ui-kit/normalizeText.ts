import {Dimensions, PixelRatio} from 'react-native'

/** Returns the factor by which texts are enlarged on a screen with this pixel ratio and window size. */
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

/** Converts a font size, line height or other text measure to its size on this device. */
export const normalizeText = (size: number) => Math.round(size * scale)
