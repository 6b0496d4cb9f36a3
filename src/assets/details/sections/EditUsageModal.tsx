import {StyleSheet} from 'react-native'

import {updateAsset} from '@/api/thunks/assets'
import type {AssetRecord, AssetStatusRecord} from '@/api-types/assets'
import {getAssetName} from '@/assets/assetHelpers'
import {TextInputClearable} from '@/components/TextInputClearable'
import {useForm} from '@/components/useForm'
import {useModalForm} from '@/components/useModalForm'
import {FormScrollView} from '@/platform/FormScrollView'
import {useAppDispatch} from '@/store/hooks'
import {Modal} from '@/ui-kit/Modal'
import {
  describeUnreadable,
  getDistanceName,
  localizeOdometer,
  readHours,
  readMiles,
  writeReading,
} from '@/utils/readings'
import {capitalizeFirstLetter} from '@/utils/texts'

/** The meters of a machine. The server counts in miles, even if the user sees and types kilometres. */
const METERS = {
  hours: {getLabel: () => 'Hours', show: (hours?: number | null) => hours, read: readHours},
  odometer: {getLabel: () => `Odometer (${getDistanceName()}s)`, show: localizeOdometer, read: readMiles},
}

type Props = {
  asset: AssetRecord
  assetStatus?: AssetStatusRecord
  usagePropertyName: keyof typeof METERS
  cancelPress: () => void
}

/** Lets the user correct a meter. Mount it only while it is open: the form starts with the reading of that moment. */
export function EditUsageModal({asset, assetStatus, usagePropertyName, cancelPress}: Props) {
  const dispatch = useAppDispatch()
  const {getLabel, show, read} = METERS[usagePropertyName]
  const {form, setForm, hasInput} = useForm(() => writeReading(show(assetStatus?.[usagePropertyName])))
  const reading = read(form)
  const {save, leave, isSaving} = useModalForm({
    close: cancelPress,
    hasInput,
    question: 'Discard this reading?',
  })
  return (
    <Modal
      title={`Edit ${capitalizeFirstLetter(usagePropertyName)} ${getAssetName(asset)}`}
      isVisible
      close={() => void leave()}
      roundedEdges={false}
    >
      <FormScrollView contentContainerStyle={styles.fields}>
        <TextInputClearable
          label={getLabel()}
          value={form}
          onChangeText={setForm}
          keyboardType="decimal-pad"
          errorText={describeUnreadable(form)}
        />
      </FormScrollView>
      <Modal.ActionButton
        title="Save"
        disabled={reading === null || !hasInput || isSaving}
        onPress={() => save(() => dispatch(updateAsset(asset.asset_id, {[usagePropertyName]: reading})))}
      />
    </Modal>
  )
}

const styles = StyleSheet.create({fields: {padding: 16}})
