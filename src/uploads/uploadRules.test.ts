import type {TaskPhotoImage} from '@/api-types/uploads'

import {getUploadsStatus, groupByPlace, type WorkOrderPhotoUpload} from './uploadRules'

type Status = WorkOrderPhotoUpload['status']

/** Makes a photo from its id: "2-7a" is photo "a" of the state task 7. */
const image = (id: string) => {
  const [taskTypeId, taskId] = id.split('-')
  return {id, taskTypeId: Number(taskTypeId), taskId: Number.parseInt(taskId, 10)} as TaskPhotoImage
}
const queue = (statuses: Record<string, Status>) =>
  Object.entries(statuses).map(([id, status]) => ({image: image(id), status}))

it('lists tasks with a failed photo first, and the failed photo first within its task', () => {
  const uploads = queue({
    '1-1a': 'success',
    '1-1b': 'uploading',
    '2-1a': 'uploading',
    '2-1b': 'failed',
    '3-1a': 'uploading',
  })
  expect(groupByPlace(uploads).map(({items}) => items.map(({image: {id}}) => id))).toEqual([
    ['2-1b', '2-1a'],
    ['1-1b', '1-1a'],
    ['3-1a'],
  ])
  expect([getUploadsStatus(uploads), getUploadsStatus([])]).toEqual(['failed', 'success'])
})
