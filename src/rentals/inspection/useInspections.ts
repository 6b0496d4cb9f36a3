import {useQueryClient} from '@tanstack/react-query'
import {useState} from 'react'

import type {Rental} from '@/api-types/rentals'
import {useForm} from '@/components/useForm'
import {useLeaveScreen} from '@/components/useLeaveScreen'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'

import {emptyInspection, inspectOnce, type NextStatus} from './inspectOnce'

const NO_DELIVERY = 'This rental has no delivery that could be inspected. Please contact customer support.'

export type Inspections = ReturnType<typeof useInspections>

function useInspection() {
  const {form, setForm, hasInput} = useForm(() => emptyInspection)
  const [inspect] = useState(inspectOnce)
  return {form, setForm, hasInput, inspect}
}

/**
 * The two inspections of a rental, at the delivery and at the return. If the user closes a form, its entries are kept.
 * Which form is open doesn't depend on the rental's status, because that changes while the form is being sent.
 */
export function useInspections({rental_id, return_delivery_id, equipment}: Rental) {
  const dispatch = useAppDispatch()
  const cache = useQueryClient()
  const dropOff = useInspection()
  const pickUp = useInspection()
  const {isRunning, run} = useOneAtATime()
  useLeaveScreen(dropOff.hasInput || pickUp.hasInput, 'Discard this inspection?', isRunning)
  const [opened, setOpened] = useState<{deliveryId: number; nextStatus?: NextStatus}>()
  const [visibleDelivery, setVisibleDelivery] = useState<number>()
  const reloadRental = () => cache.invalidateQueries({queryKey: ['rental-details', rental_id]})
  return {
    /** Opens the form for a delivery. With `nextStatus`, the rental starts or ends with the inspection. */
    open(deliveryId: number | null | undefined, nextStatus?: NextStatus) {
      if (!deliveryId) {
        dispatch(displayToast(NO_DELIVERY, 'error'))
        return
      }
      // While the rental was open on the screen, the machine may have worked for days, or may have been replaced.
      void cache.invalidateQueries({queryKey: ['live-asset-status', equipment?.asset_id]})
      void reloadRental()
      setOpened({deliveryId, nextStatus})
      setVisibleDelivery(deliveryId)
    },
    /** Closes the form for a delivery. Another form, which the user has opened meanwhile, stays open. */
    close: (deliveryId: number) =>
      setVisibleDelivery(current => (current === deliveryId ? undefined : current)),
    isVisible: visibleDelivery !== undefined,
    /** Whether an inspection is being sent, even if its form is closed. */
    isProcessing: isRunning,
    run,
    reloadRental,
    opened,
    ...(opened?.deliveryId === return_delivery_id ? pickUp : dropOff),
  }
}
