import {useQuery} from '@tanstack/react-query'
import {useState} from 'react'

import {BILLING_TYPES} from '@/api-types/ids'
import type {BillingType} from '@/api-types/workOrders'
import {DetailLineItem} from '@/components/DetailLineItem'
import {ModalPicker} from '@/components/modals/ModalPicker'
import {PickerTryAgain} from '@/components/modals/PickerTryAgain'
import {useAppDispatch} from '@/store/hooks'

import {loadBillingTypes} from '../pickers/levels'

type Props = {
  selectedBillingTypeId?: number | null
  setSelectedBillingType: (billingType: BillingType) => void
}

/** Shows the billing type in a row. A press opens the list of all billing types. */
export function BillingTypePicker({selectedBillingTypeId, setSelectedBillingType}: Props) {
  const dispatch = useAppDispatch()
  const [isOpen, setIsOpen] = useState(false)
  const {
    data: billingTypes = [],
    isFetching,
    isError,
    refetch,
  } = useQuery({queryKey: ['billing_type_id'], queryFn: () => dispatch(loadBillingTypes()), retry: false})

  const name =
    billingTypes.find(({id}) => id === selectedBillingTypeId)?.name ??
    BILLING_TYPES[selectedBillingTypeId ?? 0]

  const select = (chosen: string) => {
    const billingType = billingTypes.find(type => type.name === chosen)
    if (billingType) setSelectedBillingType(billingType)
    setIsOpen(false)
  }
  return (
    <>
      <DetailLineItem label="Billing Type" value={name ?? 'Select'} onPress={() => setIsOpen(true)} />
      <ModalPicker
        headerText="Select Billing Type"
        isVisible={isOpen}
        cancelPress={() => setIsOpen(false)}
        isLoading={isFetching && billingTypes.length === 0}
        pickerValues={billingTypes.map(type => type.name).sort()}
        selectedItem={name}
        selectItem={select}
        emptyList={
          isError ? (
            <PickerTryAgain text="The billing types could not be loaded." onPress={() => void refetch()} />
          ) : undefined
        }
      />
    </>
  )
}
