import {type ComponentProps, useState} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {mayEditPrices} from '@/api/queries/purchaseHistory'
import {useUser} from '@/api/queries/useQueryFor'
import {getTrackerName} from '@/assets/assetHelpers'
import {TextInputClearable} from '@/components/TextInputClearable'
import {getDistanceName} from '@/utils/readings'

import {type AssetField, type FormProblems, type FormProps, isVehicle, LABELS} from './assetForm'
import {BranchOptions, DotNumberOptions, GroupOptions, TrackerOptions} from './companyOptions'
import {getNextField} from './fieldOrder'
import {FormDateInput} from './FormDateInput'
import {NumberPadBar} from './NumberPadBar'
import {PickerField, pickersOf} from './PickerField'
import {readPrice, writePrice} from './price'
import {useFocusNextField} from './useFocusNextField'

const NO_PERMISSION =
  'You do not have permissions to add this. Contact customer support to enable permissions.'

type Props = FormProps & {
  problems: FormProblems
  /**
   * Whether the form is for a new asset. Then each field leads on to the next one, and name and VIN are missing,
   * because other screens ask for them. For a known asset, no field opens by itself: the user may want to change only
   * one.
   */
  isNew?: boolean
}

type TextField = {
  [Field in AssetField]-?: string extends FormProps['form'][Field] ? Field : never
}[AssetField]

const PICKERS: AssetField[] = ['assetBranch', 'assetDotNumber', 'assetTracker', 'assetGroup']
const NUMBER_PADS = ['assetYear', 'assetPurchasePrice', 'assetHours', 'assetOdometer'] as const

const barOf = (field: AssetField) => `${field}-keyboard-bar`

/** The fields of an asset, except for make, model, category and class. */
export function AdditionalDetails({form, change, problems, isNew = false}: Props) {
  const canEditPrices = mayEditPrices(useUser())
  const [openPicker, setOpenPicker] = useState<AssetField>()
  const picker = pickersOf(openPicker, setOpenPicker)
  const {assetBranch, assetTracker, assetDotNumber, assetGroup = []} = form
  const price = readPrice(form.assetPurchasePrice ?? '')

  const getNext = (field: AssetField) =>
    isNew ? getNextField(field, {isVehicle: isVehicle(form), canEditPrices}) : undefined
  const {goTo, goToNext, remember} = useFocusNextField({
    getNext,
    openPicker(field) {
      if (PICKERS.includes(field)) setOpenPicker(field)
      return PICKERS.includes(field)
    },
  })

  const textInput = (field: TextField): ComponentProps<typeof TextInputClearable> => ({
    label: LABELS[field],
    value: form[field] ?? '',
    onChangeText: text => change({[field]: text}),
    errorText: problems[field],
    ...(isNew && {
      ref: remember(field),
      returnKeyType: 'next',
      submitBehavior: 'submit',
      onSubmitEditing: () => goToNext(field),
      inputAccessoryViewID: barOf(field),
    }),
  })
  const choose = (field: AssetField, chosen: object) => {
    change({[field]: chosen})
    setOpenPicker(undefined)
    goToNext(field)
  }
  return (
    <>
      {!isNew && <TextInputClearable {...textInput('assetCustomName')} />}
      <PickerField
        label={LABELS.assetBranch}
        title="Select Branch"
        value={assetBranch?.name ?? ''}
        // The branch of an existing machine can be replaced, but not removed.
        onClear={isNew ? () => change({assetBranch: undefined}) : undefined}
        helpText="Branches dictate where assets are maintained and serviced."
        {...picker('assetBranch')}
      >
        <BranchOptions
          chosen={assetBranch}
          onChoose={chosen => {
            AnalyticsEventCatalog.events.addAsset.selectBranch(chosen)
            choose('assetBranch', chosen)
          }}
        />
      </PickerField>
      <TextInputClearable {...textInput('assetName')} helpText="Include make, model, type, size, etc." />
      <TextInputClearable {...textInput('assetDescription')} />
      <TextInputClearable {...textInput('assetYear')} keyboardType="number-pad" />
      <FormDateInput
        ref={remember('assetPurchaseDate')}
        label={LABELS.assetPurchaseDate}
        title="Select Purchase Date"
        value={form.assetPurchaseDate}
        onChange={assetPurchaseDate => change({assetPurchaseDate})}
        onValueSelected={() => goToNext('assetPurchaseDate')}
        disabled={!canEditPrices}
        helpText={canEditPrices ? undefined : NO_PERMISSION}
      />
      <TextInputClearable
        {...textInput('assetPurchasePrice')}
        onBlur={() => price !== null && change({assetPurchasePrice: writePrice(price)})}
        placeholder="0.00"
        keyboardType="decimal-pad"
        disabled={!canEditPrices}
        helpText={canEditPrices ? undefined : NO_PERMISSION}
      />
      <TextInputClearable {...textInput('assetHours')} keyboardType="decimal-pad" />
      {isVehicle(form) ? (
        <>
          {!isNew && <TextInputClearable {...textInput('assetVin')} />}
          <TextInputClearable
            {...textInput('assetOdometer')}
            keyboardType="decimal-pad"
            helpText={`In ${getDistanceName()}s`}
          />
          <PickerField
            label={LABELS.assetDotNumber}
            title="Choose DOT Number"
            value={String(assetDotNumber?.dot_number ?? '')}
            onClear={() => change({assetDotNumber: undefined})}
            {...picker('assetDotNumber')}
          >
            <DotNumberOptions chosen={assetDotNumber} onChoose={chosen => choose('assetDotNumber', chosen)} />
          </PickerField>
          <TextInputClearable {...textInput('assetDriverName')} />
        </>
      ) : (
        <TextInputClearable {...textInput('assetSerial')} />
      )}
      <PickerField
        label={LABELS.assetTracker}
        title="Choose Tracker"
        value={getTrackerName(assetTracker)}
        onClear={() => change({assetTracker: undefined})}
        {...picker('assetTracker')}
      >
        <TrackerOptions chosen={assetTracker} onChoose={chosen => choose('assetTracker', chosen)} />
      </PickerField>
      <FormDateInput
        ref={remember('assetPlacedInServiceDate')}
        label={LABELS.assetPlacedInServiceDate}
        title="Select placed in service date"
        value={form.assetPlacedInServiceDate}
        onChange={assetPlacedInServiceDate => change({assetPlacedInServiceDate})}
        onValueSelected={() => goToNext('assetPlacedInServiceDate')}
        helpText="This represents the asset's warranty start date."
      />
      <PickerField
        label={LABELS.assetGroup}
        title="Choose Groups"
        value={assetGroup.map(({name}) => name).join(', ')}
        onClear={() => change({assetGroup: []})}
        multiline={assetGroup.length > 0}
        {...picker('assetGroup')}
      >
        <GroupOptions chosen={assetGroup} onChoose={chosen => change({assetGroup: chosen})} />
      </PickerField>
      {isNew &&
        NUMBER_PADS.map(field => (
          <NumberPadBar
            key={field}
            id={barOf(field)}
            // After the odometer, this button opens the DOT number. The keyboard's own key skips it.
            onNext={() => (field === 'assetOdometer' ? goTo('assetDotNumber') : goToNext(field))}
          />
        ))}
    </>
  )
}
