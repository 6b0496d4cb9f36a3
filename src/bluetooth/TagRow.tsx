import {memo} from 'react'
import {Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {Icon} from '@/ui-kit/Icon'
import {normalizeText} from '@/ui-kit/normalizeText'
import {useSurface} from '@/ui-kit/surface'

import {RSSI_THRESHOLDS} from './constants'
import {getConnectionStrength} from './conversions'
import type {TagOnAsset} from './useTrackers'

const SIGNAL_ICONS: Record<RSSI_THRESHOLDS, string> = {
  [RSSI_THRESHOLDS.UNSTABLE_THRESHOLD]: 'signal-1',
  [RSSI_THRESHOLDS.POOR_THRESHOLD]: 'signal-2',
  [RSSI_THRESHOLDS.DEFAULT_OK_THRESHOLD]: 'signal-3',
  [RSSI_THRESHOLDS.GOOD_THRESHOLD]: 'signal-4',
  [RSSI_THRESHOLDS.EXCELLENT_THRESHOLD]: 'signal-4',
}

const StyledViewRow = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${({theme}) => theme.spacing.sm}px;
  padding: ${({theme}) => theme.spacing.md}px;
  border-bottom-width: 1px;
  border-bottom-color: ${({theme}) => theme.colors.outlineVariant};
`
const StyledViewAsset = styled.View`
  flex: 1;
  gap: 4px;
`
const StyledViewSignal = styled.View`
  flex-direction: row;
  align-items: center;
  gap: ${({theme}) => theme.spacing.sm}px;
`
const StyledViewDetails = styled.View`
  flex-shrink: 1;
  max-width: 50%;
  align-items: flex-end;
  gap: 2px;
`
const StyledTextDetail = styled(Text).attrs({variant: 'bodySmall'})`
  text-align: right;
  color: ${({theme}) => theme.colors.onSurfaceVariant};
`

function RssiSignal({rssi}: {rssi: number}) {
  const {text} = useSurface()
  const strength = getConnectionStrength(rssi)
  return (
    <StyledViewSignal>
      <Icon
        name={strength === undefined ? undefined : SIGNAL_ICONS[strength]}
        type="solid"
        size={15}
        color={text}
      />
      <Text selectable>Signal {rssi}</Text>
    </StyledViewSignal>
  )
}

/** A row for one of the company's tags, with the name of the machine that carries it. */
export const TagRow = memo(function TagRow({tag, asset}: TagOnAsset) {
  const {positive} = useSurface()
  const {serial, name, rssi, lastSeen, machineSeconds} = tag
  return (
    <StyledViewRow testID={`tag-row-${serial}`}>
      <Icon name="check-circle" type="light" size={normalizeText(28)} color={positive} />
      <StyledViewAsset>
        <Text variant="titleMedium">{asset?.custom_name || asset?.asset_id || serial}</Text>
        <RssiSignal rssi={rssi} />
      </StyledViewAsset>
      <StyledViewDetails>
        {machineSeconds ? (
          <StyledTextDetail>Machine Hours {(machineSeconds / 3600).toFixed(2)}</StyledTextDetail>
        ) : null}
        {name ? <StyledTextDetail>{name}</StyledTextDetail> : null}
        <StyledTextDetail>Last Seen {lastSeen}</StyledTextDetail>
      </StyledViewDetails>
    </StyledViewRow>
  )
})
