import {act, renderHook} from '@testing-library/react-native'

import {BuildConfig} from '@/config/BuildConfig'
import {setTokenSource} from '@/kernel/freshToken'
import {putFile} from '@/platform/putFile'

import {workOrdersCameraMap} from './photoFiles'
import {uploadPresignedPhotos} from './uploadPresignedPhotos'
import {useTaskItemPhotoUploads, useWorkOrderUploads} from './useFileUploads'

jest.mock('@/platform/putFile', () => ({putFile: jest.fn()}))
const put = jest.mocked(putFile)

const asked: {url: string; authorization: string; body?: unknown}[] = []
/** Names that the upload service has no address for. */
let leftOut: string[]
let registrationStatus: number

const addressOf = (name: string) => ({upload_url: `put:${name}`, download_url: `https://cdn/stored-${name}`})

beforeEach(() => {
  asked.length = 0
  leftOut = []
  registrationStatus = 200
  put.mockReset().mockResolvedValue()
  setTokenSource(async () => 'token')
  Object.assign(BuildConfig, {apiUrl: ''})
  global.fetch = (async (url: string, {headers, body}: {headers: Record<string, string>; body?: string}) => {
    asked.push({url, authorization: headers.authorization, body: body && JSON.parse(body)})
    const names = new URL(url, 'http://a').searchParams.get('file')?.split(',')
    // Not in the order of the request: only their names tell whose the addresses are.
    const known = names?.filter(name => !leftOut.includes(name)).reverse()
    const answer = known ? Object.fromEntries(known.map(name => [name, addressOf(name)])) : {id: 1}
    const status = names ? 200 : registrationStatus
    return new Response(JSON.stringify(answer), {status})
  }) as typeof fetch
})

const file = (filename: string, mime = 'image/jpeg', size = 0) =>
  workOrdersCameraMap({path: `/tmp/${mime}/${filename}`, filename, mime, size, width: 1, height: 1})

const sentTo = () => put.mock.calls.map(([url, {uri}]) => [uri, url])

describe('photos of a new record', () => {
  it('go each to its own address, also those with commas or the same name', async () => {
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
    ['got no address', () => leftOut.push('a.jpg')],
  ])('are not called stored when one %s, and only that one is sent again', async (_, breakIt) => {
    const photos = [file('a.jpg'), file('b.jpg')]
    breakIt()
    await expect(uploadPresignedPhotos(photos)).rejects.toThrow()
    leftOut = []
    put.mockClear()
    expect(await uploadPresignedPhotos(photos)).toEqual(['stored-a.jpg', 'stored-b.jpg'])
    expect(sentTo()).toEqual([['/tmp/image/jpeg/a.jpg', 'put:a.jpg']])
  })
})

describe('files of a work order', () => {
  const render = () => renderHook(() => useWorkOrderUploads({workOrderId: 7})).result

  it('are asked for by kind, stored, registered, and finished after the time that the platform needs', async () => {
    jest.useFakeTimers({now: 1000})
    const result = render()
    const files = [
      file('a.jpg', 'image/jpeg', 2_500_000),
      file('b.pdf', 'application/pdf'),
      file('c.csv', 'text/csv'),
    ]
    let answers: unknown
    await act(async () => {
      void result.current.uploadFiles(files).then(lists => (answers = lists))
      await jest.advanceTimersByTimeAsync(7499)
    })
    expect(result.current.uploadProgressByFile).toEqual({
      'a.jpg': {progress: 100, status: 'processing'},
      'b.pdf': {progress: 100, status: 'finished'},
      'c.csv': {progress: 100, status: 'finished'},
    })
    await act(() => jest.advanceTimersByTimeAsync(1))
    jest.useRealTimers()
    expect(answers).toEqual([[{id: 1}], [{id: 1}], [{id: 1}]])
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

  it.each([
    ['the server takes it but not its registration', () => (registrationStatus = 500), 50],
    ['there is no address for it', () => leftOut.push('a.jpg'), undefined],
  ])('fail alone when %s', async (_, breakIt, progress) => {
    breakIt()
    put.mockImplementation(async (_url, _file, onProgress) => onProgress?.({loaded: 1, total: 2}))
    const result = render()
    await act(async () => {
      const upload = result.current.uploadFiles([file('a.jpg')])
      await expect(upload).rejects.toThrow('An error occurred while uploading a.jpg: ')
    })
    expect(result.current.uploadProgressByFile).toEqual({'a.jpg': {progress, status: 'error'}})
  })
})

it.each([
  ['a task of an unknown kind', {overrideTaskId: 3, overrideTaskTypeId: 5}, 'No file upload url provided'],
  ['a state task', {overrideTaskId: 3, overrideTaskTypeId: 2}, '/work-order-state-items/3/photos'],
])('registers a photo with %s', async (_, options, outcome) => {
  const {result} = renderHook(() => useTaskItemPhotoUploads())
  await act(async () => {
    const upload = result.current.uploadFiles([file('a.jpg')], options)
    expect(
      await upload.then(
        () => asked.at(-1)?.url,
        error => error.message,
      ),
    ).toBe(outcome)
  })
})
