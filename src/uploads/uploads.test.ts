import AsyncStorage from '@react-native-async-storage/async-storage'

import {refusalOf} from '@/api/request/ApiError'
import {dispatch, getState, NO_ANSWER, settle, startFakeServer} from '@/api/thunks/fakeServer'
import {patchStoredWorkOrder, loadWorkOrder} from '@/api/thunks/workOrders'
import type {LocalPhoto} from '@/api-types/uploads'
import {BuildConfig} from '@/config/BuildConfig'
import {setTokenSource} from '@/kernel/freshToken'
import {fileStore} from '@/platform/fileStore'
import {putFile} from '@/platform/putFile'
import {UnreadablePhoto} from '@/platform/UnreadablePhoto'
import {resetAppState} from '@/store'
import {authSetUserId} from '@/store/auth'

import {addLocalPhoto, getLocalPhotos, rememberStoredUrl} from './localPhotos'
import {type WorkOrderUploadFile, workOrdersCameraMap} from './photoFiles'
import {addPhotos, discardPhotos, sendPhotos} from './photoQueue'
import {uploadPresignedPhotos} from './uploadPresignedPhotos'

jest.mock('@/platform/logError')
jest.mock('@/platform/fileStore', () => ({
  fileStore: {keepFile: async (uri: string) => uri, findFile: async () => 'kept', removeFile: async () => {}},
}))
jest.mock('@/platform/photoLibrary', () => ({}))
jest.mock('@/platform/putFile', () => ({putFile: jest.fn()}))
const put = jest.mocked(putFile)

const asked: {url: string; authorization: string; body?: unknown}[] = []
/** Names that the upload service has no address for. */
let leftOut: string[]
let registrationStatus: number
/** The files that the work order has on the server. */
let work_order_files: {id: number; url: string | null}[]

const addressOf = (name: string) => ({upload_url: `put:${name}`, download_url: `https://cdn/stored-${name}`})

beforeEach(() => {
  asked.length = 0
  leftOut = []
  registrationStatus = 200
  work_order_files = []
  put.mockReset().mockResolvedValue()
  setTokenSource(async () => 'token')
  Object.assign(BuildConfig, {apiUrl: ''})
  global.fetch = (async (url: string, {headers, body}: {headers: Record<string, string>; body?: string}) => {
    asked.push({url, authorization: headers.authorization, body: body && JSON.parse(body)})
    const names = new URL(url, 'http://a').searchParams.get('file')?.split(',')
    // The answer has another order than the request. Only the names tell which file an address belongs to.
    const known = names?.filter(name => !leftOut.includes(name)).reverse()
    const workOrder = {id: 7, work_order_files, work_order_task_list_items: []}
    const answer = known ? Object.fromEntries(known.map(name => [name, addressOf(name)])) : workOrder
    const status = body ? registrationStatus : 200
    return new Response(JSON.stringify(answer), {status})
  }) as typeof fetch
})

const file = (filename: string, mime = 'image/jpeg', size = 0) =>
  workOrdersCameraMap({path: `/tmp/${mime}/${filename}`, filename, mime, size, width: 1, height: 1})

const sentTo = () => put.mock.calls.map(([url, {uri}]) => [uri, url])

describe('photos of a new record', () => {
  it('get separate upload addresses, even if their names are the same or contain commas', async () => {
    const photos = [file('a,b.jpg'), file('ab.jpg', 'image/png'), file('c.jpg')]
    expect(await uploadPresignedPhotos(photos)).toEqual(['stored-ab.jpg', 'stored-ab-2.jpg', 'stored-c.jpg'])
    expect(asked).toEqual([
      {url: '/uploads?file=ab.jpg%2Cab-2.jpg%2Cc.jpg&type=cdn', authorization: 'token', body: undefined},
    ])
    expect(sentTo()).toEqual([
      ['/tmp/image/jpeg/a,b.jpg', 'put:ab.jpg'],
      ['/tmp/image/png/ab.jpg', 'put:ab-2.jpg'],
      ['/tmp/image/jpeg/c.jpg', 'put:c.jpg'],
    ])
  })

  it.each([
    ['was refused', () => put.mockRejectedValueOnce(new Error('403'))],
    ['got no upload address', () => leftOut.push('a.jpg')],
  ])('fail if one %s, and a retry uploads only that one', async (_, breakIt) => {
    const photos = [file('a.jpg'), file('b.jpg')]
    breakIt()
    await expect(uploadPresignedPhotos(photos)).rejects.toThrow()
    leftOut = []
    put.mockClear()
    expect(await uploadPresignedPhotos(photos)).toEqual(['stored-a.jpg', 'stored-b.jpg'])
    expect(sentTo()).toEqual([['/tmp/image/jpeg/a.jpg', 'put:a.jpg']])
  })

  it("report which photo the device can't read, and are uploaded without it", async () => {
    const photos = [file('a.jpg'), file('b.jpg'), file('c.jpg')]
    put.mockImplementation(async (_, {uri}) => {
      if (uri === photos[1].uri) throw new UnreadablePhoto(uri, 'gone')
    })
    const failure = await uploadPresignedPhotos(photos).catch(error => error)
    expect(refusalOf(failure)).toBe('Photo 2 could not be read. Please remove it, or try again.')
    put.mockClear()
    expect(await uploadPresignedPhotos([photos[0], photos[2]])).toEqual(['stored-a.jpg', 'stored-c.jpg'])
    expect(put).not.toHaveBeenCalled()
  })

  it('are uploaded at most three at a time', async () => {
    let [running, most] = [0, 0]
    put.mockImplementation(async () => {
      most = Math.max(most, ++running)
      await new Promise(setImmediate)
      running--
    })
    await uploadPresignedPhotos(['a', 'b', 'c', 'd', 'e'].map(name => file(`${name}.jpg`)))
    expect(most).toBe(3)
  })
})

describe('photos in the queue', () => {
  let requests: string[]
  let answers: ReturnType<typeof startFakeServer>['answers']
  const onFailure = jest.fn()

  beforeEach(async () => {
    onFailure.mockClear()
    await AsyncStorage.clear()
    ;({requests, answers} = startFakeServer({'get /work-orders/7': [200, {id: 7, work_order_files}]}))
  })
  const told = () =>
    Object.values(getState().photoUploads.byId).map(({image, status, progress}) => [
      image.name,
      status,
      progress,
    ])

  const add = (...files: WorkOrderUploadFile[]) =>
    dispatch(
      addPhotos(
        files.map(photo => ({...photo, workOrderId: 7})),
        'library',
        {onFailure},
      ),
    )
  /** Resolves when each photo has arrived or failed, and its work order is loaded. */
  async function end() {
    const isUnderWay = () => told().some(([, status]) => status === 'uploading' || status === 'processing')
    do await settle()
    while (isUnderWay())
    await settle()
  }
  const upload = async (...files: WorkOrderUploadFile[]) => {
    await add(...files)
    await end()
  }
  const retry = () =>
    dispatch(
      sendPhotos(
        Object.values(getState().photoUploads.byId).flatMap(({image, status}) =>
          status === 'error' ? [image] : [],
        ),
      ),
    )
  const registrations = () => asked.filter(({url}) => /\/(file|photos)$/.test(url))

  it('are uploaded, registered, and shown as finished after their processing time', async () => {
    jest.useFakeTimers({now: 1000})
    void add(
      file('a.jpg', 'image/jpeg', 2_500_000),
      file('b.pdf', 'application/pdf'),
      file('c.csv', 'text/csv'),
    )
    await jest.advanceTimersByTimeAsync(7499)
    expect(told()).toEqual([
      ['a.jpg', 'processing', 100],
      ['b.pdf', 'finished', 100],
      ['c.csv', 'finished', 100],
    ])
    expect(requests).toEqual([])
    await jest.advanceTimersByTimeAsync(1)
    jest.useRealTimers()
    await end()
    // The list is empty because the work order shows the files now.
    expect(told()).toEqual([])
    expect(requests).toEqual(['get /work-orders/7'])

    expect(asked.map(({url}) => url).sort()).toEqual([
      '/uploads?file=a.jpg&type=cdn',
      '/uploads?file=b.pdf&type=cdn_pdf&folder=work-orders',
      '/uploads?file=c.csv&type=cdn_direct&folder=work-orders',
      '/work-orders/7/file',
      '/work-orders/7/file',
      '/work-orders/7/file',
    ])
    expect(asked).toContainEqual({
      url: '/work-orders/7/file',
      authorization: 'Bearer token',
      body: [
        {
          date_updated: '1970-01-01T00:00:01.000Z',
          mime_type: 'image/jpeg',
          original_filename: 'a.jpg',
          size_bytes: 2_500_000,
          url: 'https://cdn/stored-a.jpg',
        },
      ],
    })
  })

  it('appear in the list at once, while the device is still copying them', async () => {
    void add(file('a.jpg'))
    expect(told()).toEqual([['a.jpg', 'uploading', undefined]])
    await end()
  })

  it.each([
    ['the registration fails after the upload', () => (registrationStatus = 500), 50],
    ['there is no upload address', () => leftOut.push('a.jpg'), undefined],
  ])('stay in the list if %s, and can be retried', async (_, breakIt, progress) => {
    breakIt()
    put.mockImplementation(async (_url, _file, onProgress) => onProgress?.({loaded: 1, total: 2}))
    await upload(file('a.jpg'))
    expect(told()).toEqual([['a.jpg', 'error', progress]])
    expect(onFailure.mock.calls).toEqual([[false]])

    registrationStatus = 200
    leftOut = []
    await retry()
    expect(told()).toEqual([])
    expect(put).toHaveBeenCalledTimes(1)
  })

  it('are registered only once after a lost answer', async () => {
    registrationStatus = 504
    const [photo, other] = [file('a.jpg'), file('b.jpg')]
    work_order_files.push({id: 1, url: null}, {id: 1, url: 'stored-a.jpg?signature=a/b'})
    await upload(photo)
    expect(told()).toEqual([])

    await upload(other)
    work_order_files.push({id: 2, url: 'https://cdn/stored-b.jpg'})
    await retry()
    expect(told()).toEqual([])
    expect(registrations()).toHaveLength(2)
  })

  it('continue after a restart, but only for their own user', async () => {
    const waiting = {...file('a.jpg'), id: 'a', userId: 5, workOrderId: 7}
    await addLocalPhoto(waiting)
    await addLocalPhoto({...waiting, id: 'b'})
    await addLocalPhoto({...waiting, id: 'c', userId: 6})
    await rememberStoredUrl('a', 'https://cdn/stored-a-before.jpg')
    await dispatch(sendPhotos(await getLocalPhotos(5)))
    expect(
      registrations()
        .map(({body}) => (body as {url: string}[])[0].url)
        .sort(),
    ).toEqual(['https://cdn/stored-a-before.jpg', 'https://cdn/stored-a.jpg'])
    expect(put).toHaveBeenCalledTimes(1)
    expect([await getLocalPhotos(5), await getLocalPhotos(6)]).toMatchObject([[], [{id: 'c'}]])
  })

  it('are uploaded without a local copy if the device storage is full', async () => {
    jest.mocked(AsyncStorage.setItem).mockRejectedValueOnce(new Error('full'))
    await upload(file('a.jpg'))
    expect(sentTo()).toEqual([['/tmp/image/jpeg/a.jpg', 'put:a.jpg']])
    expect(told()).toEqual([])
  })

  it('wait for their own user after a sign-out, even if the device storage is full', async () => {
    jest.mocked(AsyncStorage.setItem).mockRejectedValueOnce(new Error('full'))
    put.mockRejectedValueOnce(new Error('offline'))
    await upload(file('a.jpg'))
    dispatch(resetAppState())
    expect(await getLocalPhotos(6)).toEqual([])

    dispatch(authSetUserId(5))
    await dispatch(sendPhotos(await getLocalPhotos(5)))
    expect(sentTo()).toEqual(Array(2).fill(['/tmp/image/jpeg/a.jpg', 'put:a.jpg']))
    expect(await getLocalPhotos(5)).toEqual([])
  })

  it('are all found if their user signs in again while the device is still copying them', async () => {
    dispatch(authSetUserId(5))
    let finish = () => {}
    const copy = new Promise<string>(resolve => (finish = () => resolve('copy')))
    jest.spyOn(fileStore, 'keepFile').mockReturnValueOnce(copy)
    put.mockRejectedValue(new Error('offline'))
    void add(file('a.jpg'), file('b.jpg'))
    await settle()
    dispatch(resetAppState())
    const waiting = getLocalPhotos(5)
    await settle()
    finish()
    expect(await waiting).toHaveLength(2)
  })

  it.each<[string, (typeof answers)[string]]>([
    ['offline', [NO_ANSWER]],
    ['server error', [500, {message: 'KeyError'}]],
  ])('stay in the list without an error until the work order can be reloaded: %s', async (_, failure) => {
    jest.useFakeTimers()
    const answer = answers['get /work-orders/7']
    answers['get /work-orders/7'] = failure
    void add(file('a.jpg'))
    await jest.advanceTimersByTimeAsync(59_000)
    expect(told()).toEqual([['a.jpg', 'finished', 100]])
    expect(onFailure).not.toHaveBeenCalled()
    answers['get /work-orders/7'] = answer
    await jest.advanceTimersByTimeAsync(2000)
    jest.useRealTimers()
    await end()
    expect(told()).toEqual([])
    expect(requests).toHaveLength(2)
  })

  it('load their work order once when the signal is back, even if another photo has failed several times', async () => {
    const answer = answers['get /work-orders/7']
    answers['get /work-orders/7'] = [NO_ANSWER]
    put.mockImplementation(async url => {
      if (url === 'put:b.jpg') throw new Error('offline')
    })
    jest.useFakeTimers()
    void add(file('a.jpg'), file('b.jpg'))
    for (let tries = 0; tries < 5; tries++) {
      await jest.advanceTimersByTimeAsync(10_000)
      void retry()
    }
    await jest.advanceTimersByTimeAsync(1000)
    requests.length = 0
    answers['get /work-orders/7'] = answer
    await jest.advanceTimersByTimeAsync(900_000)
    jest.useRealTimers()
    expect(requests).toHaveLength(1)
  })

  it('stay in the list until the work order has been reloaded after their own upload', async () => {
    const loads: (() => void)[] = []
    answers['get /work-orders/7'] = () =>
      new Promise(resolve => void loads.push(() => resolve([200, {id: 7, work_order_files}])))
    for (const name of ['a.jpg', 'b.jpg']) {
      const begun = loads.length
      void add(file(name))
      while (loads.length === begun) await settle()
    }
    loads[0]()
    await end()
    expect(told()).toContainEqual(['b.jpg', 'finished', 100])
    loads[1]()
    await end()
    expect(told()).toEqual([])
  })

  it('stay in the list next to a failed photo of the same task, without needless reloads', async () => {
    const photoOf = (taskId: number, name: string): LocalPhoto =>
      Object.assign(file(name), {id: name, userId: 5, workOrderId: 7, taskId, taskTypeId: 2})
    put.mockImplementation(async url => {
      if (url === 'put:b.jpg') throw new Error('offline')
    })
    answers['get /work-orders/7'] = () => {
      const photos = registrations().map(({body}) => body as {url: string}[])
      return [
        200,
        {id: 7, work_order_task_list_items: [{task_list_id: 1, items: [{id: 1, photos: photos.flat()}]}]},
      ]
    }
    await dispatch(sendPhotos([photoOf(1, 'a.jpg'), photoOf(1, 'b.jpg'), photoOf(2, 'c.jpg')]))
    const left = [
      ['a.jpg', 'finished', 100],
      ['b.jpg', 'error', undefined],
    ]
    expect(told()).toEqual(left)
    await retry()
    expect([told(), requests.length]).toEqual([left, 1])
    put.mockResolvedValue()
    await retry()
    expect([told(), requests.length]).toEqual([[], 2])
  })

  it('stay in the list while other changes delay the reload of the work order', async () => {
    await dispatch(loadWorkOrder(7))
    const shown = () => getState().workOrders.byId[7].work_order_files
    let isAtWork = true
    answers['get /work-orders/7'] = () => {
      if (isAtWork) dispatch(patchStoredWorkOrder(7, () => ({description: 'Pump changed'})))
      return [200, {id: 7, work_order_files: [{id: 1, url: 'stored-a.jpg'}]}]
    }
    jest.useFakeTimers()
    void add(file('a.jpg'))
    await jest.advanceTimersByTimeAsync(50_000)
    expect(told()).toEqual([['a.jpg', 'finished', 100]])
    isAtWork = false
    await jest.advanceTimersByTimeAsync(30_000)
    jest.useRealTimers()
    await end()
    expect([told(), shown()]).toMatchObject([[], [{id: 1}]])
    expect(requests.length).toBeLessThan(10)
  })

  it.each([
    ['during the upload', []],
    ['after an upload that was not registered', ['https://cdn/stored-a.jpg']],
  ])('are not added to the work order if they are discarded %s', async (_, [storedUrl]) => {
    const waiting = {...file('a.jpg'), id: storedUrl ?? 'new', userId: 5, workOrderId: 7, storedUrl}
    await addLocalPhoto(waiting)
    const sent = dispatch(sendPhotos([waiting]))
    put.mockImplementation(async () => dispatch(discardPhotos([waiting])))
    if (storedUrl) dispatch(discardPhotos([waiting]))
    await sent
    expect([told(), registrations(), await getLocalPhotos(5)]).toEqual([[], [], []])
  })

  it('continue without a second upload if their user signs out and in again', async () => {
    const finish: (() => void)[] = []
    put.mockImplementation(() => new Promise(resolve => void finish.push(resolve)))
    const photos = ['a.jpg', 'b.jpg', 'c.jpg'].map(name => file(name))
    void add(...photos)
    await settle()
    dispatch(resetAppState())
    dispatch(authSetUserId(5))
    const goingOn = dispatch(sendPhotos(await getLocalPhotos(5)))
    registrationStatus = 500
    finish.forEach(end => end())
    await goingOn
    expect(told().map(([, status]) => status)).toEqual(['error', 'error', 'error'])
    expect(put).toHaveBeenCalledTimes(3)

    registrationStatus = 200
    put.mockResolvedValue()
    await upload(file('d.jpg'))
    expect(told().at(-1)).toEqual(['d.jpg', 'finished', 100])
  })
})
