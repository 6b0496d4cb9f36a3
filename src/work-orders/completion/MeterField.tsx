import {TextInputClearable} from '@/components/TextInputClearable'
import {describeUnreadable, isEmpty} from '@/utils/readings'

import {StyledCheckboxItem} from './StyledCheckboxItem'

type Props = {
  label: string
  placeholder: string
  /** The unit of the reading, for example "hours". */
  unit: string
  value: string
  onChangeText: (text: string) => void
  /** Whether the asset gets this reading, too. */
  isForAsset: boolean
  onToggleForAsset: () => void
}

/** Asks what one meter of an asset shows at the end of the work. */
export const MeterField = ({unit, isForAsset, onToggleForAsset, ...field}: Props) => (
  <>
    <TextInputClearable
      {...field}
      keyboardType="decimal-pad"
      errorText={
        isForAsset && isEmpty(field.value) ? 'Enter what the meter shows' : describeUnreadable(field.value)
      }
    />
    <StyledCheckboxItem
      label={`Update asset data to ${unit} entered?`}
      status={isForAsset ? 'checked' : 'unchecked'}
      onPress={onToggleForAsset}
    />
  </>
)
