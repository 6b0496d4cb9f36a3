import {findOpen} from '../e2e/fixtures'
import {workOrderParts} from '../local-platform/seed/workOrderRecords'
import type {LocalPlatform} from '../local-platform/server'

export const TASKS = 30
const LISTS = 20
const NOTES = 200
const PHOTOS = 100

export const HEAVY = 'Many tasks'

/** Gives an open work order of Marcus more content than any real one has. Returns the name of its first task. */
export function giveHeavyWorkOrder(platform: LocalPlatform) {
  const {data} = platform
  const workOrder = findOpen(platform)
  const make = workOrderParts(data.newId)
  const author = data.users.get(101)!
  const tasks = data.taskLists.flatMap(list => list.tasks)
  workOrder.description = HEAVY
  workOrder.work_order_task_list_items = Array.from({length: LISTS}, (_, task_list_id) =>
    make.taskList({
      ...data.taskLists[0],
      task_list_id,
      tasks: Array.from({length: TASKS}, (_, index) => tasks[index % tasks.length]),
    }),
  )
  workOrder.notes = Array.from({length: NOTES}, (_, index) =>
    make.note(`Note ${index}: ordered a seal kit, it comes on Thursday`, author),
  )
  workOrder.work_order_files = Array.from({length: PHOTOS}, (_, index) =>
    make.file(
      {
        url: workOrder.asset!.photo!.filename,
        mime_type: 'image/jpeg',
        original_filename: `IMG_${index}.jpg`,
        size_bytes: 900_000,
      },
      author,
    ),
  )
  return tasks[0].display_name
}
