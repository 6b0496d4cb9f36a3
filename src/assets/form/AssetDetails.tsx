import {useState} from 'react'

import type {FormProps} from './assetForm'
import {CategoryOptions, ClassOptions, MakeOptions, ModelOptions} from './catalogueOptions'
import {PickerField, pickersOf} from './PickerField'

const NO_MODEL = {assetModel: undefined, assetCustomModel: undefined}

/** The fields for make, model, category and class of an asset. */
export function AssetDetails(props: FormProps) {
  const {form, change} = props
  const [openPicker, setOpenPicker] = useState<'make' | 'model' | 'category' | 'class'>()
  const picker = pickersOf(openPicker, setOpenPicker)
  const close = () => setOpenPicker(undefined)

  const {assetMake, assetModel, assetCustomModel, assetCategory, assetClass} = form
  return (
    <>
      <PickerField
        label={assetMake ? 'Make' : 'Select Make'}
        title="Select Make"
        value={assetMake?.name ?? ''}
        onClear={() => change({assetMake: undefined, ...NO_MODEL})}
        {...picker('make')}
      >
        <MakeOptions {...props} onDone={() => setOpenPicker('model')} />
      </PickerField>
      <PickerField
        label={assetModel || assetCustomModel ? 'Model' : 'Select Model'}
        title="Select Model"
        value={assetModel?.name || assetCustomModel || ''}
        onClear={() => change(NO_MODEL)}
        disabled={!assetMake}
        helpText="Select a model from the list. If your model isn't available, create a custom one."
        {...picker('model')}
      >
        <ModelOptions {...props} onDone={close} />
      </PickerField>
      <PickerField
        label={assetCategory ? 'Category' : 'Select Category'}
        title="Select Category"
        value={assetCategory?.name ?? ''}
        onClear={() => change({assetCategory: undefined, assetClass: undefined})}
        {...picker('category')}
      >
        <CategoryOptions {...props} onDone={() => setOpenPicker('class')} />
      </PickerField>
      <PickerField
        label={assetClass ? 'Class' : 'Select Class'}
        title="Select Class"
        value={assetClass?.name ?? ''}
        onClear={() => change({assetClass: undefined})}
        disabled={!assetCategory}
        {...picker('class')}
      >
        <ClassOptions {...props} onDone={close} />
      </PickerField>
    </>
  )
}
