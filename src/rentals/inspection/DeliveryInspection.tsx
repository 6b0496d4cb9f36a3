import {useRef, useState} from 'react'
import {type ScrollView, StyleSheet, Text, View} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {RENTAL_STATUS} from '@/api/rules/rentalStatus'
import type {AssetStatusRecord} from '@/api-types/assets'
import type {Rental} from '@/api-types/rentals'
import {useActivityContext} from '@/components/ActivityProvider'
import {DetailLineItem} from '@/components/DetailLineItem'
import {SectionHeader} from '@/components/modals/SectionHeader'
import {FormScrollView} from '@/platform/FormScrollView'
import {useAppDispatch} from '@/store/hooks'
import {dismissError, displayToast} from '@/store/toast'
import {Modal} from '@/ui-kit/Modal'
import {surfaceStyles} from '@/ui-kit/surface'
import {TextArea} from '@/ui-kit/TextArea'
import {typography} from '@/ui-kit/typography'
import {StyledCheckboxItem} from '@/work-orders/completion/StyledCheckboxItem'
import {PhotoField} from '@/work-orders/photo-picker/PhotoField'
import {withoutPhoto, withPhotos} from '@/work-orders/photo-picker/selectedPhotos'

import {mustChangeStatus} from '../rentalRules'
import {emptyInspection, type InspectionForm} from './inspectOnce'
import type {Inspections} from './useInspections'

const {ON_RENT} = RENTAL_STATUS
const {
  touchAddImage,
  touchRemoveImage,
  touchDamageNoted,
  touchCompleteInspectionStartRental,
  touchCompleteInspectionEndRental,
} = AnalyticsEventCatalog.events.rentals

const UNKNOWN = 'Unknown'

/** Writes the hours with two decimals. Some trackers send them as text. 0 is a valid value, for a new machine. */
const formatHours = (hours?: number | string | null) =>
  (hours ?? '') === '' ? UNKNOWN : Number(hours).toFixed(2)

type Props = {
  rental: Rental
  /** The current values of the machine's meters. */
  status?: AssetStatusRecord
  inspections: Inspections
}

/** The form for the state of a machine when its rental starts or ends. Closing it keeps what the user has entered. */
export function DeliveryInspection({rental, status, inspections}: Props) {
  const {opened, isVisible, close, form, setForm, inspect, isProcessing, run, reloadRental} = inspections
  const styles = useStyles()
  const dispatch = useAppDispatch()
  const {isKeyboardOpen} = useActivityContext()
  const content = useRef<ScrollView>(null)
  const [sentPercent, setSentPercent] = useState(100)
  const [hasRemovedPhotos, setHasRemovedPhotos] = useState(false)

  if (!opened) return null
  const {deliveryId, nextStatus} = opened
  const {rental_id} = rental
  const change = (changes: Partial<InspectionForm>) => setForm(current => ({...current, ...changes}))
  const toggleDamage = () => {
    touchDamageNoted({rental_id, damage_noted: !form.isDamageNoted})
    setForm(current => ({...current, isDamageNoted: !current.isDamageNoted}))
  }

  const submit = async () => {
    if (form.selectedPhotos.length === 0) {
      dispatch(displayToast('Please add at least 1 photo.', 'error'))
      return
    }
    if (mustChangeStatus(rental, nextStatus)) {
      const sendTouch =
        nextStatus === ON_RENT ? touchCompleteInspectionStartRental : touchCompleteInspectionEndRental
      sendTouch({rental_id})
    }
    setSentPercent(100)
    const isDone = await dispatch(inspect({rental, deliveryId, nextStatus, form, onProgress: setSentPercent}))
    if (!isDone) return
    await reloadRental() // if this fails, the screen below says so
    setForm(emptyInspection)
    close(deliveryId)
  }

  const buttonText = mustChangeStatus(rental, nextStatus)
    ? `Complete Inspection and ${nextStatus === ON_RENT ? 'Start' : 'End'} Rental`
    : 'Complete Inspection'
  return (
    <Modal
      title={`Rental #${rental_id}`}
      isVisible={isVisible}
      close={() => close(deliveryId)}
      showLoadingSpinner={isProcessing}
      roundedEdges={false}
    >
      <FormScrollView ref={content} style={styles.content}>
        <SectionHeader title="Condition Inspection Process" />
        <View style={styles.steps}>
          <Text style={styles.text}>1. Capture all sides of the equipment with a photo</Text>
          <Text style={styles.text}>
            2. <Text style={typography.italic}>Damage to note?</Text> Slide the toggle and capture the details
            of the damage
          </Text>
          <Text style={styles.text}>3. Capture additional photos of any damage</Text>
          <Text style={styles.text}>
            4. Select <Text style={typography.bold}>{buttonText}</Text>
          </Text>
        </View>
        <SectionHeader title="Inspection" />
        <DetailLineItem label="Hours" value={formatHours(status?.hours)} />
        <DetailLineItem label="Fuel" value={status?.fuel_level ? `${status.fuel_level} %` : UNKNOWN} />
        <View style={styles.damage}>
          <StyledCheckboxItem
            isSwitch
            label="Damage Noted"
            status={form.isDamageNoted ? 'checked' : 'unchecked'}
            onPress={toggleDamage}
          />
          {form.isDamageNoted && (
            <TextArea
              value={form.damageDescription ?? ''}
              onChangeText={damageDescription => change({damageDescription})}
              placeholder="Description"
              accessibilityLabel="Damage"
              style={styles.description}
            />
          )}
        </View>
        <SectionHeader title="Photos" />
        <PhotoField
          form={content}
          photos={form.selectedPhotos}
          onAdd={photos => {
            touchAddImage({rental_id})
            dispatch(dismissError()) // the message may have asked for this photo
            setForm(current => withPhotos(current, photos))
          }}
          onRemove={photo => {
            touchRemoveImage({rental_id})
            setHasRemovedPhotos(true)
            setForm(current => withoutPhoto(current, photo))
          }}
        />
      </FormScrollView>
      {!isKeyboardOpen && (
        <Modal.ActionButton
          title={isProcessing && sentPercent < 100 ? `Uploading Photos: ${sentPercent}%` : buttonText}
          // Before the first photo, a press tells that one is missing. Users who have removed all photos know it.
          disabled={isProcessing || (hasRemovedPhotos && form.selectedPhotos.length === 0)}
          onPress={() => void run(submit)}
        />
      )}
    </Modal>
  )
}

const useStyles = surfaceStyles(colors => ({
  content: {flex: 1},
  steps: {gap: 8, padding: 16},
  text: {...typography.textS, color: colors.text},
  damage: {
    paddingHorizontal: 16,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  description: {minHeight: 72, marginBottom: 12},
}))
