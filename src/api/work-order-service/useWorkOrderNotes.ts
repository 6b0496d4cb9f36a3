import {useMutation} from '@tanstack/react-query'
import {useState} from 'react'

import type {WorkOrder, WorkOrderNote} from '@/api-types/workOrders'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {tieToUser} from '../request/sameUser'
import {required} from '../request/send'
import {addOrChange, sendIdempotent, sendOrFind} from '../request/sendOnce'
import {loadWorkOrder} from '../thunks/workOrders'
import {useServiceRequest} from './WorkOrderQueryProvider'

type Callbacks<Result> = {
  onMutate?(): void
  onSuccess?(result: Result): void
  onError?(error: Error): void
  onSettled?(): void
}

type Text = {note: string}

/** Makes a mutation for the notes of a work order. If an answer gets lost, `change` looks whether it has worked. */
function useNoteChange<Input, Result>(
  change: (input: Input) => Promise<Result>,
  callbacks: Callbacks<Result>,
) {
  const {mutateAsync, isPending} = useMutation({mutationFn: change, ...callbacks})
  return {mutateAsync, isLoading: isPending}
}

function useNotes(workOrderId: number) {
  const dispatch = useAppDispatch()
  return async () => (await dispatch(loadWorkOrder(workOrderId))).notes
}

const NONE: WorkOrder['notes'] = []

/** Adds one note for one form, however often the user presses the button. */
export function useAddNoteToWorkOrder(
  {workOrderId}: {workOrderId: number},
  callbacks: Callbacks<WorkOrderNote>,
) {
  const request = useServiceRequest()
  const fetchNotes = useNotes(workOrderId)
  const notes = useAppSelector(({workOrders}) => workOrders.byId[workOrderId]?.notes ?? NONE)
  const [earlierIds] = useState(() => notes.map(({id}) => id))
  const [add] = useState(() => addOrChange<string, WorkOrderNote>())
  const path = `/work-orders/${workOrderId}/notes`

  return useNoteChange(async ({note}: Text) => {
    const userId = String(KernelAuthentication.getUserId())
    const assertSameUser = tieToUser()
    const added = await add(note, {
      send: async () => required(await request<WorkOrderNote>('POST', path, {note})),
      find: async text =>
        (await fetchNotes()).find(
          other =>
            !earlierIds.includes(other.id) &&
            String(other.creator?.user_id) === userId &&
            other.note?.trim() === text,
        ),
      async change({id}) {
        assertSameUser()
        await request('PATCH', `${path}/${id}`, {note})
      },
    })
    return {...added, note}
  }, callbacks)
}

type NoteIds = {workOrderId: number; workOrderNoteId: number}

export function useUpdateWorkOrderNote(
  {workOrderId, workOrderNoteId}: NoteIds,
  callbacks: Callbacks<unknown>,
) {
  const request = useServiceRequest()
  const fetchNotes = useNotes(workOrderId)
  return useNoteChange(
    ({note}: Text) =>
      sendOrFind<unknown>({
        send: () => request('PATCH', `/work-orders/${workOrderId}/notes/${workOrderNoteId}`, {note}),
        find: async () =>
          (await fetchNotes()).find(other => other.id === workOrderNoteId && other.note === note),
      }),
    callbacks,
  )
}

export function useDeleteWorkOrderNote(
  {workOrderId, workOrderNoteId}: NoteIds,
  callbacks: Callbacks<unknown>,
) {
  const request = useServiceRequest()
  const fetchNotes = useNotes(workOrderId)
  return useNoteChange(
    () =>
      sendIdempotent<unknown>({
        send: () => request('DELETE', `/work-orders/${workOrderId}/notes/${workOrderNoteId}`),
        find: async () => (await fetchNotes()).every(({id}) => id !== workOrderNoteId),
      }),
    callbacks,
  )
}
