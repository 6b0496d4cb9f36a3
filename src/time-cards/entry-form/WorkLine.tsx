import {DetailLineItem} from '@/components/DetailLineItem'
import {Icon} from '@/components/Icon'
import {useSurface} from '@/ui-kit/surface'

type Props = {
  /** What time is booked to: "Job". */
  label: string
  value?: string | number | null
  /** Opens the picker for it. */
  onPress: () => void
  /** What is chosen has to be cleared first. Without this, a press replaces it. */
  onClear?: () => void
  /** Something else decides it. */
  isLocked?: boolean
}

export function WorkLine({label, value, onPress, onClear, isLocked = false}: Props) {
  const {cvGray700, text} = useSurface()
  if (isLocked) {
    const lock = <Icon name="ri-lock-2-line" size={16} color={text} />
    return <DetailLineItem label={label} value={value} forceShow rightIcon={lock} />
  }
  if (!value || !onClear) return <DetailLineItem label={label} value={value} forceShow onPress={onPress} />
  // The room around it for a finger would make the line higher than without a value.
  const containerStyle = {marginVertical: -5}
  const cross = {name: 'times', type: 'light', size: 18, color: cvGray700, containerStyle} as const
  return (
    <DetailLineItem
      label={label}
      value={value}
      rightIcon={{...cross, onPress: onClear, accessibilityLabel: `Clear ${label}`}}
    />
  )
}
