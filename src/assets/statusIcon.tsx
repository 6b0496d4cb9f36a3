import type {ReactElement} from 'react'
import Svg, {Circle, G, Path} from 'react-native-svg'

import type {AssetRecord} from '@/api-types/assets'

import {getStatusCode, type StatusCode} from './assetStatus'

const WHITE = '#ffffff'
const NO_COLOR = '#4e4e4e'

const strokes = (d: string, width: number) => (
  <Path d={d} fill="none" stroke={WHITE} strokeWidth={width} strokeLinecap="round" strokeLinejoin="round" />
)
const solid = (d: string) => <Path d={d} fill={WHITE} />

/** White figures on a disc of 67. */
const FIGURES: Record<StatusCode, ReactElement> = {
  'asset-off': strokes(
    'M10 28.5a6 6 0 0 1 12 0v10a6 6 0 0 1-12 0ZM29 44.5v-22h11M29 33h9M47 44.5v-22h11M47 33h9',
    4.5,
  ),
  'asset-bluetooth-node': strokes('M22 23 45 44 33.5 55V12L45 23 22 44', 4.5),
  'asset-running': (
    <>
      <Circle cx={33.5} cy={33.5} r={12} fill="none" stroke={WHITE} strokeWidth={8} />
      <Circle
        cx={33.5}
        cy={33.5}
        r={18}
        fill="none"
        stroke={WHITE}
        strokeWidth={8}
        strokeDasharray={[(Math.PI * 18) / 8]}
      />
    </>
  ),
  'asset-heading': solid('M33.5 12 50 47H17Z'),
  'asset-idling': solid('M14 28.5h39v10H14Z'),
  'asset-being-hauled': (
    <>
      {solid('M33.5 9 47 31H20Z')}
      {strokes('M33.5 37 45 54H22Z', 4)}
    </>
  ),
  'asset-not-communicating': (
    <>
      {strokes('M14 28a28 28 0 0 1 39 0M21 36a18 18 0 0 1 25 0M28 44a8 8 0 0 1 11 0', 4.5)}
      {strokes('M17 53 50 14', 4.5)}
    </>
  ),
}

/** The round badge of what an asset is doing, in the asset's own colour. `heading` turns the arrow of a driving one. */
export function getStatusIconSvg(
  asset: Partial<AssetRecord>,
  heading?: number | string | null,
  height: number | string = '16',
  width: number | string = '16',
) {
  const code = getStatusCode(asset)
  const turn = code === 'asset-heading' ? Number(heading) || 0 : 0
  return (
    <Svg width={width} height={height} viewBox="0 0 67 67">
      <G transform={`rotate(${turn} 33.5 33.5)`}>
        <Circle cx={33.5} cy={33.5} r={33.5} fill={asset.marker_color || NO_COLOR} />
        {FIGURES[code]}
      </G>
    </Svg>
  )
}
