import type {FileStatus} from '@/store/photoUploads'
import {
  calculateFileStatuses,
  formatBytes,
  formatType,
  getCurrentUploadProgress,
  getLabelText,
  getLabelTitle,
} from './fileStatus'

it('formats the size and the type of a file', () => {
  expect([0, 500, 1536, 2 ** 20, 2 ** 30, 5 * 2 ** 40].map(formatBytes)).toEqual([
    '0 Bytes',
    '500 Bytes',
    '1.5 KB',
    '1 MB',
    '1 GB',
    '5120 GB',
  ])
  expect([formatType('image/jpeg'), formatType(''), formatType()]).toEqual(['JPEG', 'FILE', 'FILE'])
})

it.each<[FileStatus[], string, RegExp]>([
  [['error', 'error'], 'There was an Error!', /please try again/],
  [['error', 'finished'], 'There was an Error!', /the rest are safe/],
  [['error', 'uploading'], 'There was an Error!', /the rest are safe/],
  [['uploading', 'finished'], 'Uploading...', /stand by/],
  [['processing', 'finished'], 'Processing...', /being processed/],
  [['finished', 'finished'], 'Finished!', /successfully/],
])('shows the file statuses %j as "%s"', (statuses, title, text) => {
  const all = calculateFileStatuses(Object.fromEntries(statuses.map((status, file) => [file, {status}])))
  expect(getLabelTitle(all)).toBe(title)
  expect(getLabelText(all)).toMatch(text)
})

it('counts a file without progress as 0 percent', () => {
  expect(getCurrentUploadProgress({a: {progress: 50, status: 'uploading'}, b: {status: 'uploading'}})).toBe(
    25,
  )
  expect(getCurrentUploadProgress({a: {status: 'uploading'}})).toBe(0)
})
