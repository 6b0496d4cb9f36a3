import {DetailLineItem} from '@/components/DetailLineItem'
import {Icon} from '@/components/Icon'
import {guardLastPress} from '@/ui-kit/DoubleTapGuard'
import {useSurface} from '@/ui-kit/surface'

type Props = {
  /** The name of the field, such as "Job". */
  label: string
  value?: string | number | null
  /** Opens the picker. */
  onPress: () => void
  /** Clears the value. The user must do this before choosing another one. Without it, a press replaces the value. */
  onClear?: () => void
  /** The value depends on another field and can't be changed here. */
  isLocked?: boolean
}

export function WorkLine({label, value, onPress, onClear, isLocked = false}: Props) {
  const {cvGray700, text} = useSurface()
  if (isLocked) {
    const lock = <Icon name="ri-lock-2-line" size={16} color={text} />
    return <DetailLineItem label={label} value={value} forceShow rightIcon={lock} />
  }
  if (!value || !onClear) return <DetailLineItem label={label} value={value} forceShow onPress={onPress} />
  // The touch area of the cross is higher than the line. This margin keeps the line as high as without a value.
  const containerStyle = {marginVertical: -5}
  const cross = {name: 'times', type: 'light', size: 18, color: cvGray700, containerStyle} as const
  const clear = () => {
    guardLastPress() // the cross gives way to the picker
    onClear()
  }
  return (
    <DetailLineItem
      label={label}
      value={value}
      rightIcon={{...cross, onPress: clear, accessibilityLabel: `Clear ${label}`}}
    />
  )
}
