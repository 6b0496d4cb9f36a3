import {DetailLineItem} from '@/components/DetailLineItem'
import {useSurface} from '@/ui-kit/surface'

type Props = {label: string; value: string; onPress: () => void}

/** A line of the form that opens a picker. */
export function PickerField({label, value, onPress}: Props) {
  const {primaryBlue} = useSurface()
  return (
    <DetailLineItem
      label={label}
      value={value}
      onPress={onPress}
      valueStyle={{color: primaryBlue}}
      containerStyle={{minHeight: 48}}
    />
  )
}
