import {useNavigation} from '@react-navigation/native'
import {useState} from 'react'
import {Keyboard, KeyboardAvoidingView, StyleSheet, View} from 'react-native'
import {styled} from 'styled-components/native'

import {refusalOf} from '@/api/request/ApiError'
import {SaveFailure} from '@/components/SaveFailure'
import {ScreenHeader} from '@/components/ScreenHeader'
import {useLeaveScreen} from '@/components/useLeaveScreen'
import {useOneAtATime} from '@/components/useOneAtATime'
import {FormScrollView} from '@/platform/FormScrollView'
import {logError} from '@/platform/logError'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {CentredSpinner} from '@/ui-kit/CentredSpinner'
import {COLUMN} from '@/ui-kit/column'
import {Modal} from '@/ui-kit/Modal'
import {TextArea} from '@/ui-kit/TextArea'

import {ConflictingText} from '../ConflictingText'
import type {DetailsScreenProps} from './routes'
import {saveText} from './saveField'
import {useEditedText} from './useEditedText'
import {useStoredWorkOrder} from './useStoredWorkOrder'
import {WorkOrderFailure} from './WorkOrderFailure'

const StyledViewScreen = styled.View`
  flex: 1;
  background-color: ${({theme}) => theme.colors.surface};
`

/** The screen where the user changes the description of a work order. */
export function WorkOrderEditDescription({
  navigation,
  route,
}: DetailsScreenProps<'WorkOrderEditDescription'>) {
  const workOrderId = Number(route.params.workOrderId)
  const {workOrder, failure, reload} = useStoredWorkOrder(workOrderId)
  return (
    <StyledViewScreen>
      <ScreenHeader title="Edit Description" navigation={navigation} />
      {workOrder ? (
        <Editor workOrderId={workOrderId} stored={workOrder.description ?? ''} />
      ) : failure ? (
        <WorkOrderFailure failure={failure} reload={reload} />
      ) : (
        <CentredSpinner size="large" accessibilityLabel="Loading" />
      )}
    </StyledViewScreen>
  )
}

const NOT_SAVED = 'Failed to update work order description, please try again.'

function Editor({workOrderId, stored}: {workOrderId: number; stored: string}) {
  const dispatch = useAppDispatch()
  const navigation = useNavigation()
  const {text, hasChanged, setText, newer} = useEditedText(stored)
  const {isRunning: isSaving, run} = useOneAtATime()
  const [failure, setFailure] = useState<string>()
  const leave = useLeaveScreen(hasChanged, 'Discard your changes?', isSaving)

  const save = async () => {
    Keyboard.dismiss()
    setFailure(undefined)
    try {
      await dispatch(saveText(workOrderId, 'description', text, stored))
    } catch (error) {
      logError('saveDescription', {error, context: {workOrderId}})
      const reason = refusalOf(error) ?? NOT_SAVED
      setFailure(reason)
      if (!navigation.isFocused()) dispatch(displayToast(reason, 'error'))
      return
    }
    leave()
  }
  return (
    <KeyboardAvoidingView behavior="padding" style={styles.fill}>
      <FormScrollView contentContainerStyle={COLUMN}>
        <TextArea
          style={styles.input}
          value={text}
          onChangeText={setText}
          editable={!isSaving} // text typed from now on would be lost
          autoFocus
          numberOfLines={4}
          accessibilityLabel="Description"
          testID="work-order-edit-description-input"
        />
        <View style={styles.newer}>
          <ConflictingText text={newer} />
        </View>
        <SaveFailure text={failure} />
        <Modal.ActionButton title="Save Changes" disabled={isSaving} onPress={() => void run(save)} />
      </FormScrollView>
    </KeyboardAvoidingView>
  )
}

const styles = StyleSheet.create({
  fill: {flex: 1},
  input: {height: 200, margin: 15, marginBottom: 0},
  newer: {marginHorizontal: 15},
})
