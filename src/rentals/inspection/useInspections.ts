import {useQueryClient} from '@tanstack/react-query'
import {useState} from 'react'

import type {Rental} from '@/api-types/rentals'
import {useForm} from '@/components/useForm'
import {useLeaveScreen} from '@/components/useLeaveScreen'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useAppDispatch} from '@/store/hooks'
import {displayToast} from '@/store/toast'

import {emptyInspection, inspectOnce, type Turn} from './inspectOnce'

const NO_DELIVERY = 'This rental has no delivery that could be inspected. Please contact customer support.'

export type Inspections = ReturnType<typeof useInspections>

function useInspection() {
  const {form, setForm, hasInput} = useForm(() => emptyInspection)
  const [inspect] = useState(inspectOnce)
  return {form, setForm, hasInput, inspect}
}

/**
 * The inspections at a rental's two deliveries. What was entered for one outlives its form, which can be closed and
 * opened again. Which form is open is no matter of the rental's status: that changes while the form is being sent.
 */
export function useInspections({rental_id, return_delivery_id, equipment}: Rental) {
  const dispatch = useAppDispatch()
  const cache = useQueryClient()
  const dropOff = useInspection()
  const pickUp = useInspection()
  const {isRunning, run} = useOneAtATime()
  useLeaveScreen(dropOff.hasInput || pickUp.hasInput, 'Discard this inspection?', isRunning)
  const [opened, setOpened] = useState<{deliveryId: number; turn?: Turn}>()
  const [isVisible, setIsVisible] = useState(false)
  return {
    /** With a turn, the rental starts or ends with the inspection. */
    open(deliveryId: number | null | undefined, turn?: Turn) {
      if (!deliveryId) {
        dispatch(displayToast(NO_DELIVERY, 'error'))
        return
      }
      // The machine may have worked for days while its rental was open on the screen, or has been exchanged.
      void cache.invalidateQueries({queryKey: ['live-asset-status', equipment?.asset_id]})
      void cache.invalidateQueries({queryKey: ['rental-details', rental_id]})
      setOpened({deliveryId, turn})
      setIsVisible(true)
    },
    close: () => setIsVisible(false),
    isVisible,
    /** An inspection is being sent, whether its form is open or not. */
    isProcessing: isRunning,
    run,
    opened,
    ...(opened?.deliveryId === return_delivery_id ? pickUp : dropOff),
  }
}
