import type {StatusCode} from '@/assets/assetStatus'
import {StatusGlyph} from '@/assets/StatusGlyph'

type Props = {
  /** The status as the fleet search calls it, such as "Driving". */
  status?: string | null
  markerColor: string
  labelColor: string
}

const CODES: Record<string, StatusCode> = {
  Driving: 'asset-heading',
  Idling: 'asset-idling',
  'Being Hauled': 'asset-being-hauled',
  'No Tracker': 'asset-not-communicating',
  Running: 'asset-running',
  Unknown: 'asset-not-communicating',
}

export const AssetStatusIndicator = ({status, ...colors}: Props) => (
  <StatusGlyph code={CODES[status ?? ''] ?? 'asset-off'} {...colors} />
)
