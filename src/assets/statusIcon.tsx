import Svg from 'react-native-svg'

import type {AssetRecord} from '@/api-types/assets'

import {getStatusCode} from './assetStatus'
import {StatusGlyph} from './StatusGlyph'

const WHITE = '#ffffff'
const NO_COLOR = '#4e4e4e'

/** Returns the round icon of what an asset is doing, in the asset's own colour. `heading` turns the arrow in it. */
export const getStatusIconSvg = (
  asset: Partial<AssetRecord>,
  heading?: number | string | null,
  height: number | string = '16',
  width: number | string = '16',
) => (
  <Svg width={width} height={height} viewBox="0 0 67 67">
    <StatusGlyph
      code={getStatusCode(asset)}
      markerColor={asset.marker_color || NO_COLOR}
      labelColor={WHITE}
      heading={Number(heading) || 0}
    />
  </Svg>
)
