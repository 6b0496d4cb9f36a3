import {useState} from 'react'
import {View} from 'react-native'
import {HelperText} from 'react-native-paper'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {getTrackerName} from '@/assets/assetHelpers'
import {DatePickerInput} from '@/components/DatePickerInput'
import {BranchPicker} from '@/work-orders/branch-picker/BranchPicker'
import {getDistanceName} from '@/work-orders/completion/readings'
import {TextInputClearable} from '@/work-orders/completion/TextInputClearable'

import {type AssetField, type FormProblems, type FormProps, isVehicle, LABELS} from './assetForm'
import {DotNumberOptions, GroupOptions, TrackerOptions} from './companyOptions'
import {PickerField, PickerLine, pickersOf} from './PickerField'

const NO_PERMISSION =
  'You do not have permissions to add this. Contact customer support to enable permissions.'

type Props = FormProps & {
  problems: FormProblems
  /** What the asset cost is not for everybody. */
  canEditPrices: boolean
}

type TextField = {
  [Field in AssetField]-?: string extends FormProps['form'][Field] ? Field : never
}[AssetField]

/** All that is told of an asset beside its place in the catalogue. */
export function AdditionalDetails({form, change, problems, canEditPrices}: Props) {
  const [openPicker, setOpenPicker] = useState<'branch' | 'DOT number' | 'tracker' | 'groups'>()
  const picker = pickersOf(openPicker, setOpenPicker)
  const {assetBranch, assetTracker, assetDotNumber, assetGroup = []} = form

  const textInput = (field: TextField) => ({
    label: LABELS[field],
    value: form[field] ?? '',
    onChangeText: (text: string) => change({[field]: text}),
    errorText: problems[field],
  })
  return (
    <>
      <TextInputClearable {...textInput('assetCustomName')} />
      <BranchPicker.BranchPickerModal
        isVisible={openPicker === 'branch'}
        closeModal={() => setOpenPicker(undefined)}
        selectedBranches={assetBranch && [assetBranch.branch_id]}
        setSelectedBranches={([{branch_id, name}]) => {
          change({assetBranch: {branch_id, name}})
          AnalyticsEventCatalog.events.addAsset.selectBranch({branch_id, name})
        }}
        toggle={() => (
          <PickerLine
            label={LABELS.assetBranch}
            value={assetBranch?.name ?? ''}
            onPress={() => setOpenPicker('branch')}
            helpText="Branches dictate where assets are maintained and serviced."
          />
        )}
      />
      <TextInputClearable {...textInput('assetName')} helpText="Include make, model, type, size, etc." />
      <TextInputClearable {...textInput('assetDescription')} />
      <TextInputClearable {...textInput('assetYear')} keyboardType="number-pad" />
      <View>
        <DatePickerInput
          label={LABELS.assetPurchaseDate}
          title="Select Purchase Date"
          value={form.assetPurchaseDate}
          onChange={assetPurchaseDate => change({assetPurchaseDate})}
          disabled={!canEditPrices}
        />
        {!canEditPrices && <HelperText type="info">{NO_PERMISSION}</HelperText>}
      </View>
      <TextInputClearable
        {...textInput('assetPurchasePrice')}
        placeholder="0.00"
        keyboardType="decimal-pad"
        disabled={!canEditPrices}
        helpText={canEditPrices ? undefined : NO_PERMISSION}
      />
      <TextInputClearable {...textInput('assetHours')} keyboardType="decimal-pad" />
      {isVehicle(form) ? (
        <>
          <TextInputClearable {...textInput('assetVin')} />
          <TextInputClearable
            {...textInput('assetOdometer')}
            keyboardType="decimal-pad"
            helpText={`In ${getDistanceName()}s`}
          />
          <PickerField
            label={LABELS.assetDotNumber}
            title="Select DOT Number"
            value={String(assetDotNumber?.dot_number ?? '')}
            onClear={() => change({assetDotNumber: undefined})}
            {...picker('DOT number')}
          >
            <DotNumberOptions
              chosen={assetDotNumber}
              onChoose={chosen => {
                change({assetDotNumber: chosen})
                setOpenPicker(undefined)
              }}
            />
          </PickerField>
          <TextInputClearable {...textInput('assetDriverName')} />
        </>
      ) : (
        <TextInputClearable {...textInput('assetSerial')} />
      )}
      <PickerField
        label={LABELS.assetTracker}
        title="Select Tracker"
        value={getTrackerName(assetTracker)}
        onClear={() => change({assetTracker: undefined})}
        {...picker('tracker')}
      >
        <TrackerOptions
          chosen={assetTracker}
          onChoose={chosen => {
            change({assetTracker: chosen})
            setOpenPicker(undefined)
          }}
        />
      </PickerField>
      <View>
        <DatePickerInput
          label={LABELS.assetPlacedInServiceDate}
          title="Select placed in service date"
          value={form.assetPlacedInServiceDate}
          onChange={assetPlacedInServiceDate => change({assetPlacedInServiceDate})}
        />
        <HelperText type="info">{"This represents the asset's warranty start date."}</HelperText>
      </View>
      <PickerField
        label={LABELS.assetGroup}
        title="Select Groups"
        value={assetGroup.map(({name}) => name).join(', ')}
        onClear={() => change({assetGroup: []})}
        {...picker('groups')}
      >
        <GroupOptions chosen={assetGroup} onChoose={chosen => change({assetGroup: chosen})} />
      </PickerField>
    </>
  )
}
