import {DetailLineItem} from '@/components/DetailLineItem'
import {useSurface} from '@/ui-kit/surface'

type Props = {
  /** What time is booked to: "Job". */
  label: string
  value?: string
  /** Opens the picker for it. What is chosen has to be cleared first. */
  onPress: () => void
  onClear: () => void
}

export function WorkLine({label, value, onPress, onClear}: Props) {
  const {cvGray700} = useSurface()
  if (!value) return <DetailLineItem label={label} forceShow onPress={onPress} />
  const cross = {name: 'times', type: 'light', size: 18, color: cvGray700} as const
  return (
    <DetailLineItem
      label={label}
      value={value}
      rightIcon={{...cross, onPress: onClear, accessibilityLabel: `Clear ${label}`}}
    />
  )
}
