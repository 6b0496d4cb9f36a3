import type {TaskPhotoImage} from '@/api-types/uploads'

import {
  getUploadsStatus,
  groupByTask,
  type WorkOrderPhotoUpload,
  workOrderPhotoUploadsReducer,
} from './taskPhotos'

type Status = WorkOrderPhotoUpload['status']

/** Makes a photo from its id: "2-7a" is photo "a" of the state task 7. */
const image = (id: string) => {
  const [taskTypeId, taskId] = id.split('-')
  return {id, taskTypeId: Number(taskTypeId), taskId: Number.parseInt(taskId, 10)} as TaskPhotoImage
}
const queue = (statuses: Record<string, Status>) =>
  Object.entries(statuses).map(([id, status]) => ({image: image(id), status}))
const asRecord = (uploads: WorkOrderPhotoUpload[]) =>
  Object.fromEntries(uploads.map(({image: {id}, status}) => [id, status]))

const three = {'2-7a': 'uploading', '2-7b': 'success', '1-7a': 'uploading'} as const

it.each<[string, Record<string, Status>, string, Status, Record<string, Status>]>([
  [
    'what changes goes to the end',
    three,
    '2-7a',
    'failed',
    {'2-7b': 'success', '1-7a': 'uploading', '2-7a': 'failed'},
  ],
  ['a cleared one does not come back', {'1-7a': 'failed'}, '2-7a', 'failed', {'1-7a': 'failed'}],
])('%s', (_, before, id, status, after) => {
  const result = workOrderPhotoUploadsReducer(queue(before), {
    type: 'UPDATE_STATUS',
    image: image(id),
    status,
  })
  expect(Object.entries(asRecord(result))).toEqual(Object.entries(after))
})

it('keeps what has arrived until its task shows it, and beside others that have not', () => {
  const uploads = queue({'2-7a': 'success', '1-7a': 'success', '1-7b': 'failed'})
  const sinceThen = queue({'2-7b': 'success'})
  const after = workOrderPhotoUploadsReducer([...uploads, ...sinceThen], {type: 'SHOWN', uploads})
  expect(asRecord(after)).toEqual({'1-7a': 'success', '1-7b': 'failed', '2-7b': 'success'})
})

it('shows first what needs the user: the task with a failed photo, and that photo in it', () => {
  const uploads = queue({
    '1-1a': 'success',
    '1-1b': 'uploading',
    '2-1a': 'uploading',
    '2-1b': 'failed',
    '3-1a': 'uploading',
  })
  expect(groupByTask(uploads).map(({items}) => items.map(({image: {id}}) => id))).toEqual([
    ['2-1b', '2-1a'],
    ['1-1b', '1-1a'],
    ['3-1a'],
  ])
  expect([getUploadsStatus(uploads), getUploadsStatus([])]).toEqual(['failed', 'success'])
})
