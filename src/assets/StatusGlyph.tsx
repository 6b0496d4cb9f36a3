import type {ReactElement} from 'react'
import {Circle, G, Path} from 'react-native-svg'

import type {StatusCode} from './assetStatus'

const strokes = (d: string, color: string, width: number) => (
  <Path d={d} fill="none" stroke={color} strokeWidth={width} strokeLinecap="round" strokeLinejoin="round" />
)

/** The symbol for each status. It is drawn on a disc with a diameter of 67. */
const FIGURES: Record<StatusCode, (color: string) => ReactElement> = {
  'asset-off': color =>
    strokes(
      'M10 28.5a6 6 0 0 1 12 0v10a6 6 0 0 1-12 0ZM29 44.5v-22h11M29 33h9M47 44.5v-22h11M47 33h9',
      color,
      4.5,
    ),
  'asset-bluetooth-node': color => strokes('M22 23 45 44 33.5 55V12L45 23 22 44', color, 4.5),
  'asset-running': color => (
    <>
      <Circle cx={33.5} cy={33.5} r={12} fill="none" stroke={color} strokeWidth={8} />
      <Circle
        cx={33.5}
        cy={33.5}
        r={18}
        fill="none"
        stroke={color}
        strokeWidth={8}
        strokeDasharray={[(Math.PI * 18) / 8]}
      />
    </>
  ),
  'asset-heading': color => <Path d="M33.5 12 50 47H17Z" fill={color} />,
  'asset-idling': color => <Path d="M14 28.5h39v10H14Z" fill={color} />,
  'asset-being-hauled': color => (
    <>
      <Path d="M33.5 9 47 31H20Z" fill={color} />
      {strokes('M33.5 37 45 54H22Z', color, 4)}
    </>
  ),
  'asset-not-communicating': color => (
    <>
      {strokes('M14 28a28 28 0 0 1 39 0M21 36a18 18 0 0 1 25 0M28 44a8 8 0 0 1 11 0', color, 4.5)}
      {strokes('M17 53 50 14', color, 4.5)}
    </>
  ),
}

type Props = {
  code: StatusCode
  /** The colour of the disc. */
  markerColor: string
  /** The colour of the symbol on the disc. */
  labelColor: string
  /** The direction of a driving machine, in degrees. */
  heading?: number
}

/** The icon for what a machine is doing. It must be within a drawing with the view box "0 0 67 67". */
export const StatusGlyph = ({code, markerColor, labelColor, heading = 0}: Props) => (
  <G transform={`rotate(${code === 'asset-heading' ? heading : 0} 33.5 33.5)`} testID={code}>
    <Circle cx={33.5} cy={33.5} r={33.5} fill={markerColor} />
    {FIGURES[code](labelColor)}
  </G>
)
