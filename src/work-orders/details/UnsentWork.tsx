import {useState} from 'react'

import {PhotosUnderWay} from '@/uploads/work-order-photos/PhotosUnderWay'

import {UnsavedEntries} from '../task-lists/UnsavedEntries'

/** Shows the unsent photos and texts of a user for a work order that the server doesn't show them any more. */
export function UnsentWork({workOrderId}: {workOrderId: number}) {
  const [isListShown, setIsListShown] = useState(false)
  return (
    <>
      <PhotosUnderWay workOrderId={workOrderId} isListShown={isListShown} setIsListShown={setIsListShown} />
      <UnsavedEntries
        workOrder={{id: workOrderId, work_order_task_list_items: []}}
        title="You wrote this for a task here, and it could not be saved:"
      />
    </>
  )
}
