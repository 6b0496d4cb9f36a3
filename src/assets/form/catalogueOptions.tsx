import {useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {useCategories, useEquipmentClassesByCategoryId, useMakes, useModels} from '@/api/queries/catalogue'
import {Modal} from '@/ui-kit/Modal'

import type {FormProps} from './assetForm'
import {OptionList} from './OptionList'

/** The options for make, model, category and class. A new make clears the model, a new category the class. */

type Props = FormProps & {
  /** Called after a choice. It closes this picker or opens the next one. */
  onDone: () => void
}

const {selectMake, selectModel, selectCustomModel, selectCategory, selectClass} =
  AnalyticsEventCatalog.events.addAsset

function useSearch(chosenName?: string | null) {
  const [search, setSearch] = useState(chosenName ?? '')
  // Phones add a space after each suggested word. With it, the catalogue would find nothing.
  return {search, setSearch, text: search.trim()}
}

export function MakeOptions({form, change, onDone}: Props) {
  const searching = useSearch(form.assetMake?.name)
  return (
    <OptionList
      name="makes"
      searching={searching}
      query={useMakes(searching.text)}
      keyOf={({equipment_make_id}) => equipment_make_id}
      labelOf={({name}) => name}
      chosenKeys={[form.assetMake?.equipment_make_id]}
      onPress={({equipment_make_id, name}) => {
        const assetMake = {equipment_make_id, name}
        change({assetMake, assetModel: undefined, assetCustomModel: undefined})
        selectMake(assetMake)
        onDone()
      }}
    />
  )
}

export function ModelOptions({form, change, onDone}: Props) {
  const searching = useSearch(form.assetModel?.name ?? form.assetCustomModel)
  const query = useModels(searching.text, form.assetMake?.equipment_make_id)
  const ownModel = searching.text
  const isUnknown = query.data?.length === 0 && !query.isFetching && ownModel

  const takeOwn = () => {
    change({assetModel: undefined, assetCustomModel: ownModel})
    selectCustomModel({custom_model: ownModel})
    onDone()
  }
  return (
    <>
      <OptionList
        name="models"
        searching={searching}
        query={query}
        keyOf={({equipment_model_id}) => equipment_model_id}
        labelOf={({name}) => name}
        chosenKeys={[form.assetModel?.equipment_model_id]}
        onPress={({equipment_model_id, name}) => {
          const assetModel = {equipment_model_id, name}
          change({assetModel, assetCustomModel: undefined})
          selectModel(assetModel)
          onDone()
        }}
      />
      {isUnknown && <Modal.ActionButton title={`Add ${ownModel} as your model`} onPress={takeOwn} />}
    </>
  )
}

export function CategoryOptions({form, change, onDone}: Props) {
  const searching = useSearch(form.assetCategory?.name)
  return (
    <OptionList
      name="categories"
      searching={searching}
      query={useCategories(searching.text)}
      keyOf={({category_id}) => category_id}
      labelOf={({name}) => name}
      chosenKeys={[form.assetCategory?.category_id]}
      onPress={({category_id, name}) => {
        const assetCategory = {category_id, name}
        change({assetCategory, assetClass: undefined})
        selectCategory(assetCategory)
        onDone()
      }}
    />
  )
}

export const ClassOptions = ({form, change, onDone}: Props) => (
  <OptionList
    name="classes of this category"
    query={useEquipmentClassesByCategoryId(form.assetCategory?.category_id)}
    keyOf={({equipment_class_id}) => equipment_class_id}
    labelOf={({name}) => name}
    chosenKeys={[form.assetClass?.equipment_class_id]}
    onPress={({equipment_class_id, name}) => {
      const assetClass = {equipment_class_id, name}
      change({assetClass})
      selectClass(assetClass)
      onDone()
    }}
  />
)
