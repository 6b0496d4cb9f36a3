import type {ComponentProps} from 'react'

import {LABELS} from '@/assets/form/assetForm'
import {TextInputClearable} from '@/components/TextInputClearable'

import {useWizard} from './wizard'

type InputProps = ComponentProps<typeof TextInputClearable>
type Props = Pick<InputProps, 'autoFocus' | 'onSubmitEditing' | 'returnKeyType'> & {problem?: string}

/** The field for the name of the new asset. */
export function CustomNameInput({problem, ...inputProps}: Props) {
  const {form, change} = useWizard()
  return (
    <TextInputClearable
      label={LABELS.assetCustomName}
      value={form.assetCustomName ?? ''}
      onChangeText={assetCustomName => change({assetCustomName})}
      errorText={problem}
      testID="asset-name-input"
      {...inputProps}
    />
  )
}
