import AsyncStorage from '@react-native-async-storage/async-storage'

import {UserChangedError} from '@/api/request/sameUser'
import type {LocalPhoto, TaskPhotoImage} from '@/api-types/uploads'
import {BuildConfig} from '@/config/BuildConfig'
import {setTokenSource} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {fileStore} from '@/platform/fileStore'
import {putFile} from '@/platform/putFile'

import {addLocalPhoto, getLocalPhotos, removeLocalPhotos} from './localPhotos'
import {releaseWhenShown, uploadPhoto} from './uploadPhoto'

jest.mock('@/platform/logError')
jest.mock('@/platform/putFile', () => ({putFile: jest.fn()}))
jest.mock('@/platform/fileStore', () => ({fileStore: {}}))

const files = new Map<string, string>()
const put = jest.mocked(putFile)
/** The names of the files that the server has registered. */
let registered: string[]
let userId: number
let onRequest: () => void

beforeEach(async () => {
  await AsyncStorage.clear()
  files.clear()
  registered = []
  userId = 1
  onRequest = () => {}
  Object.assign(fileStore, {
    keepFile: async (uri: string, name: string) => files.set(name, uri) && `kept:${name}`,
    findFile: async (name: string) => (files.has(name) ? `kept:${name}` : undefined),
    removeFile: async (name: string) => void files.delete(name),
  })
  put.mockReset().mockResolvedValue()
  Object.assign(KernelAuthentication, {getUserId: () => userId, isUserAuthenticated: () => true})
  Object.assign(BuildConfig, {apiUrl: ''})
  setTokenSource(async () => 'token')
  global.fetch = (async (url: string, {body}: {body?: string}) => {
    onRequest()
    const name = new URL(url, 'http://a').searchParams.get('file')
    if (body) registered.push(JSON.parse(body)[0].filename)
    const workOrder = {work_order_files: [], work_order_task_list_items: []}
    const answer = name
      ? {[name]: {upload_url: `put:${name}`, download_url: `https://cdn/${name}`}}
      : workOrder
    return new Response(JSON.stringify(answer))
  }) as typeof fetch
})

/** Adds a photo. Each test needs ids of its own, because stored photos are remembered as long as the app runs. */
const add = (id: string, owner = 1) =>
  addLocalPhoto({
    id,
    userId: owner,
    name: `${id}.jpg`,
    type: 'image/jpeg',
    uri: `camera:${id}`,
    taskId: 1,
    taskTypeId: 1,
  } as TaskPhotoImage)
const waitingOf = async (owner: number) => (await getLocalPhotos(owner)).map(({id}) => id)
async function upload(photo: LocalPhoto) {
  await uploadPhoto(photo)
  await releaseWhenShown(photo)
}
const settle = () => new Promise(resolve => setTimeout(resolve, 20))

it('loses no photo if several are added and uploaded at once, and keeps a separate list for each user', async () => {
  const photos = await Promise.all([add('a'), add('b'), add('c'), add('d', 2)])
  await Promise.all([upload(photos[0]), upload(photos[1]), add('e')])
  expect(await waitingOf(1)).toEqual(['e', 'c'])
  await removeLocalPhotos(await getLocalPhotos(1))
  expect([await waitingOf(1), await waitingOf(2), [...files.keys()]]).toEqual([[], ['d'], ['d']])
})

it("loses no photo if the stored list can't be read once", async () => {
  await add('q')
  jest.mocked(AsyncStorage.getItem).mockRejectedValueOnce(new Error('locked'))
  await expect(add('r')).rejects.toThrow('locked')
  await add('s')
  expect(await waitingOf(1)).toEqual(['s', 'q'])
})

it.each(['null', '[{"id":"v'])('accepts new photos after the stored list was damaged: %s', async text => {
  await AsyncStorage.setItem('WORK_ORDER_PHOTOS', text)
  await add(`after ${text}`)
  expect(await waitingOf(1)).toEqual([`after ${text}`])
})

it('uploads the photos that an earlier app version has stored, each to its own task', async () => {
  const photo = {
    filename: 'IMG_1.jpg',
    name: 'IMG_1.jpg',
    uri: '/old/IMG_1.jpg',
    path: '/old/IMG_1.jpg',
    type: 'image/jpeg',
    taskTypeId: 1,
  }
  await AsyncStorage.setItem('WORK_ORDER_PHOTOS', JSON.stringify([1, 2].map(taskId => ({...photo, taskId}))))
  files.set('IMG_1.jpg', 'picture')
  const {keepFile} = fileStore
  jest.spyOn(fileStore, 'keepFile').mockImplementationOnce(keepFile).mockRejectedValueOnce(new Error('full'))
  expect(await getLocalPhotos(1)).toMatchObject([{taskId: 1}])
  const waiting = await getLocalPhotos(1)
  expect(waiting).toMatchObject([{taskId: 1}, {taskId: 2}])
  expect([...files.keys()].sort()).toEqual(waiting.map(({id}) => id).sort())
  expect(await getLocalPhotos(1)).toEqual(waiting)
  await Promise.all(waiting.map(upload))
  expect(registered).toEqual(['IMG_1.jpg', 'IMG_1.jpg'])
  expect(await waitingOf(1)).toEqual([])
})

it("uploads the other photos if one can't be read, and uploads that one on retry", async () => {
  await add('o')
  await add('p')
  const findFile = jest.spyOn(fileStore, 'findFile').mockRejectedValueOnce(new Error('locked'))
  const waiting = await getLocalPhotos(1)
  findFile.mockRejectedValueOnce(new Error('locked'))
  const results = await Promise.allSettled(waiting.map(upload))
  expect([results.map(({status}) => status), registered]).toEqual([['rejected', 'fulfilled'], ['o.jpg']])
  await upload(waiting[0])
  expect(registered).toEqual(['o.jpg', 'p.jpg'])
})

it('uploads each photo only once, and at most three photos at the same time', async () => {
  const finish: (() => void)[] = []
  put.mockImplementation(() => new Promise(resolve => void finish.push(resolve)))
  const photos = await Promise.all(['f', 'g', 'h', 'i'].map(id => add(id)))
  const uploads = [...photos, ...photos].map(upload)
  await settle()
  expect(put).toHaveBeenCalledTimes(3)
  put.mockResolvedValue()
  finish.forEach(resolve => resolve())
  await Promise.all(uploads)
  expect(registered.sort()).toEqual(['f.jpg', 'g.jpg', 'h.jpg', 'i.jpg'])
})

it('retries only the registration of an uploaded photo, even if the device storage is full', async () => {
  const photo = await add('j')
  const breakConnection = () => {
    throw new Error('offline')
  }
  put.mockImplementation(async () => void (onRequest = breakConnection))
  jest.mocked(AsyncStorage.setItem).mockRejectedValueOnce(new Error('full'))
  await expect(upload(photo)).rejects.toThrow('offline')

  onRequest = () => {}
  await upload(photo)
  expect(registered).toEqual(['j.jpg'])
  expect(put).toHaveBeenCalledTimes(1)
})

it('keeps a photo if the answer is empty and the work order does not have the photo', async () => {
  const photo = await add('v')
  const {fetch} = global
  global.fetch = async (url, init) => (init?.body ? new Response('') : fetch(url, init))
  await expect(upload(photo)).rejects.toThrow()
  expect(await waitingOf(1)).toEqual(['v'])
})

it('does not upload a photo after another user has signed in', async () => {
  const photo = await add('k')
  userId = 2
  await expect(upload(photo)).rejects.toThrow(UserChangedError)
  expect(put).not.toHaveBeenCalled()
})

it('forgets a cleared photo even if the device storage is too full to update the list', async () => {
  const cleared = await add('t')
  jest.mocked(AsyncStorage.setItem).mockRejectedValueOnce(new Error('full'))
  await expect(removeLocalPhotos([cleared])).rejects.toThrow('full')
  // Without its file, the photo can't be sent after the next start, either.
  expect([await waitingOf(1), [...files.keys()]]).toEqual([[], []])
  await add('u')
  expect(await AsyncStorage.getItem('WORK_ORDER_PHOTOS')).not.toContain('t.jpg')
})

it('adds no photo to its task if it was cleared during the upload or lost by the device', async () => {
  const cleared = await add('l')
  await add('m', 2)
  put.mockImplementation(() => removeLocalPhotos([cleared]))
  await upload(cleared)
  files.clear()
  userId = 2
  const [lost] = await getLocalPhotos(2)
  await expect(upload(lost)).rejects.toThrow('not on this device')
  expect(registered).toEqual([])
})
