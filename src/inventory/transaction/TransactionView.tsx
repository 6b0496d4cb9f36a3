import {useEffect, useState} from 'react'
import {StyleSheet, View} from 'react-native'

import {askToConfirm} from '@/components/askToConfirm'
import {PickerNotice} from '@/components/modals/PickerNotice'
import {SectionHeader} from '@/components/modals/SectionHeader'
import {useForm} from '@/components/useForm'
import {useLeaveScreen} from '@/components/useLeaveScreen'
import {useOneAtATime} from '@/components/useOneAtATime'
import {FormScrollView} from '@/platform/FormScrollView'
import {Button} from '@/ui-kit/Button'
import {guardLastPress} from '@/ui-kit/DoubleTapGuard'
import {LoadingIndicator} from '@/ui-kit/LoadingIndicator'

import type {InventoryScreenProps} from '../routes'
import {ScreenFrame} from '../ScreenFrame'
import type {Store} from '../service/records'
import {PartPreview} from './PartPreview'
import {TransactionDetails} from './TransactionDetails'
import {emptyTransaction, hasParts, type NewTransaction, withChange, withPart} from './transactionRules'
import {useSubmitTransaction} from './useSubmitTransaction'

type Props = InventoryScreenProps<'WorkOrderTransactionView'> & {
  /** Buys the parts from a provider. No screen uses this yet. */
  isDirectPurchase?: boolean
}

/** The screen where the user requests parts for a work order. */
export function TransactionView({navigation, route, isDirectPurchase = false}: Props) {
  const {workOrderId, chosen} = route.params
  const {form: transaction, setForm, hasInput} = useForm(emptyTransaction)
  const {selectedStore, selectedProvider, transactionItems} = transaction
  useEffect(guardLastPress, [transactionItems.length]) // the next part moves up
  const change = (changes: Partial<NewTransaction>) => setForm(current => ({...current, ...changes}))
  const submit = useSubmitTransaction(Number(workOrderId), isDirectPurchase)
  const {isRunning: isProcessing, run} = useOneAtATime()

  const [lastChosen, setLastChosen] = useState(chosen)
  if (chosen && chosen !== lastChosen) {
    setLastChosen(chosen)
    change({transactionItems: withPart(transactionItems, chosen.part)})
  }

  const askToGoBack = () =>
    askToConfirm('Go Back?', 'All current data will be lost if you return to the previous view')
  const leave = useLeaveScreen(hasInput, askToGoBack, isProcessing)
  const goBack = async () => {
    // If there is input to lose, `useLeaveScreen` asks.
    if (hasInput || (await askToGoBack())) navigation.goBack()
  }
  const submitAndLeave = async () => {
    if (await submit(transaction)) leave()
  }

  const openChooser = (store: Store | undefined, items = transactionItems) => {
    const params = {workOrderId, idsOfCurrentTransactionItems: items.map(({id}) => id)}
    if (isDirectPurchase) navigation.navigate('WorkOrderTransactionAddProviderPart', params)
    else if (store) navigation.navigate('WorkOrderTransactionAddPart', {...params, selectedStore: store})
  }
  const setSelectedStore = (store: Store) => {
    // The picker has asked whether the parts of the last store may be removed.
    change({selectedStore: store, transactionItems: []})
    openChooser(store, [])
  }

  const missing = isDirectPurchase && !selectedProvider ? 'No Provider Selected' : 'No Store Selected'
  const canAddParts = selectedStore && (selectedProvider || !isDirectPurchase)
  return (
    <ScreenFrame
      title="New Transaction"
      navigation={{goBack: () => void goBack()}}
      button={
        <Button
          buttonType="primary"
          title={isProcessing ? 'Processing' : 'Submit'}
          disabled={isProcessing || !hasParts(transactionItems)}
          onPress={() => void run(submitAndLeave)}
        />
      }
    >
      <View style={styles.fill}>
        {/* This isn't a FlatList, because the store picker could not scroll within it. */}
        <FormScrollView>
          <TransactionDetails
            isDirectPurchase={isDirectPurchase}
            transaction={transaction}
            change={change}
            setSelectedStore={setSelectedStore}
          />
          <SectionHeader title="Parts" />
          {transactionItems.map(item => (
            <PartPreview
              key={item.id}
              transactionItem={item}
              updatePart={changed => change({transactionItems: withChange(transactionItems, changed)})}
              removePart={id => change({transactionItems: transactionItems.filter(other => other.id !== id)})}
            />
          ))}
          {canAddParts ? (
            <Button buttonType="link" title="Add Part" onPress={() => openChooser(selectedStore)} />
          ) : (
            <PickerNotice text={missing} />
          )}
        </FormScrollView>
        {/* It is transparent because the toast above it already has a spinner. */}
        <LoadingIndicator isVisible={isProcessing} spinnerColor="transparent" />
      </View>
    </ScreenFrame>
  )
}

const styles = StyleSheet.create({fill: {flex: 1}})
