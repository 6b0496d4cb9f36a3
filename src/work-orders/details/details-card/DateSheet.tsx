import {type Ref, useImperativeHandle, useState} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {getFormattedDate} from '@/api/rules/workOrderRules'
import {DatePicker} from '@/components/DatePicker'
import {dateTimePicker} from '@/platform/dateTimePicker'
import type {ActionSheetHandle} from '@/ui-kit/ActionSheet'
import {normalizeText} from '@/ui-kit/normalizeText'
import {useSurface} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {toDate} from '@/utils/toDate'

import {FieldSheet} from './FieldSheet'
import {useFieldEditor} from './useFieldEditor'

type Props = {
  title: string
  /** The date before the change. If there is none, the picker starts with the current time. */
  storedDate?: string | null
  /** "not earlier": planned dates can only be moved to a later time. "not in the future": the work is already done. */
  limit: 'not earlier' | 'not in the future'
  /** Whether the user may also confirm the date without changing it. */
  canConfirm?: boolean
  /** Saves the date. The sheet closes when this has succeeded. */
  save: (date: Date) => unknown
  setRef: Ref<ActionSheetHandle>
}

/**
 * Lets the user choose a date. Some devices show their picker within the screen: then it is in a sheet. Others open
 * dialogs: then the dialogs open at once, and the chosen date is saved at once. In this case, the sheet is only
 * shown if saving has failed.
 */
export function DateSheet({title, storedDate, limit, canConfirm = false, save, setRef}: Props) {
  const editor = useFieldEditor(save)
  const {primaryBlue} = useSurface()
  const [chosen, setChosen] = useState(() => new Date())
  const [now, setNow] = useState(chosen)
  /**
   * The earliest time that the picker allows. This isn't the chosen time, because users may choose a later day first,
   * and then an earlier hour.
   */
  const [earliest, setEarliest] = useState(chosen)
  const [isDialogOpen, setIsDialogOpen] = useState(false)

  useImperativeHandle(setRef, () => ({
    setModalVisible(isVisible) {
      const present = new Date()
      const start = toDate(storedDate) ?? present
      setNow(present)
      setChosen(start)
      setEarliest(start)
      if (dateTimePicker.opensDialog) setIsDialogOpen(isShown => isVisible ?? !isShown)
      else editor.sheet.current?.setModalVisible(isVisible)
    },
  }))

  const takeFromDialog = (date: Date) => {
    setIsDialogOpen(false)
    setChosen(date)
    editor.save(date)
  }
  const picker = (setDate: (date: Date) => void) => (
    <DatePicker
      isVisible
      chosenDate={chosen}
      minimumDate={limit === 'not earlier' ? earliest : undefined}
      maximumDate={limit === 'not in the future' ? now : undefined}
      setDate={setDate}
      onCancel={() => setIsDialogOpen(false)}
    />
  )
  const canSave = canConfirm || chosen.getTime() !== toDate(storedDate)?.getTime()
  return (
    <>
      {isDialogOpen && picker(takeFromDialog)}
      <FieldSheet title={title} editor={editor} value={canSave ? chosen : undefined}>
        <View style={styles.content}>
          {dateTimePicker.opensDialog ? (
            <Touchable style={styles.date} onPress={() => setIsDialogOpen(true)}>
              <Text style={[styles.text, {color: primaryBlue}]}>{getFormattedDate(chosen)}</Text>
            </Touchable>
          ) : (
            picker(setChosen)
          )}
        </View>
      </FieldSheet>
    </>
  )
}

const styles = StyleSheet.create({
  content: {alignItems: 'center', padding: 16},
  date: {minHeight: MIN_TOUCH_SIZE, justifyContent: 'center'},
  text: {fontSize: normalizeText(16)},
})
