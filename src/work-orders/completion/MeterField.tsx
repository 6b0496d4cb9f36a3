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
      // Puts a button above the number pad of an iPhone, which has none to close it. The main button is hidden until then.
      returnKeyType="done"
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
