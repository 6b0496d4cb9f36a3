import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {useState} from 'react'
import {Text} from 'react-native'
import {Provider} from 'react-redux'
import {ThemeProvider} from 'styled-components/native'

import {BuildConfig} from '@/config/BuildConfig'
import {setTokenSource} from '@/kernel/freshToken'
import {photos} from '@/platform/photos'
import {putFile} from '@/platform/putFile'
import root from '@/store'
import {dismissToast} from '@/store/toast'
import {lightTheme} from '@/ui-kit/theme/themes'

import {AssetImage} from './AssetImage'
import type {AssetPhoto} from './uploadAssetPhoto'
import {useAssetPhoto} from './useAssetPhoto'

jest.mock('@/platform/logError')
jest.mock('@/platform/putFile', () => ({putFile: jest.fn()}))
jest.mock('@/platform/fileStore', () => ({fileStore: {}}))
jest.mock('@/platform/photos', () => ({photos: {takePhoto: jest.fn()}}))

type Outcome = 'stored' | 'refused' | 'unregistered'
/** Functions that end the upload of a photo, by the photo's path. */
const ends: Record<string, (outcome: Outcome) => Promise<void>> = {}

let value: AssetPhoto | undefined

function Form() {
  const [photo, setPhoto] = useState<AssetPhoto>()
  const change = (next?: AssetPhoto) => {
    value = next
    setPhoto(next)
  }
  const upload = useAssetPhoto(change)
  const [isShown, setIsShown] = useState(true)
  return (
    <>
      {isShown && <AssetImage value={photo} photo={upload} />}
      <Text onPress={() => setIsShown(!isShown)}>Turn the page</Text>
      {upload.uploading && <Text>Please wait</Text>}
    </>
  )
}
const isUploading = () => screen.queryByText('Please wait') !== null

beforeEach(() => {
  jest.useFakeTimers()
  setTokenSource(async () => 'token')
  Object.assign(BuildConfig, {apiUrl: 'https://api', uploadSigningUrl: 'https://signing'})
  let registersNothing = false
  jest.mocked(putFile).mockImplementation(
    (url, {uri}) =>
      new Promise((resolve, reject) => {
        ends[uri] = outcome =>
          act(async () => {
            registersNothing = outcome === 'unregistered'
            if (outcome === 'refused') reject(new Error(`403 ${url}`))
            else resolve()
            await jest.advanceTimersByTimeAsync(10)
          })
      }),
  )
  global.fetch = (async (address: string) => {
    const {origin, pathname, searchParams} = new URL(address)
    const name = searchParams.get('file')
    if (name && origin === 'https://signing')
      return new Response(JSON.stringify({[name]: {upload_url: 'put', download_url: `https://cdn/${name}`}}))
    expect([origin, pathname]).toEqual(['https://api', '/photos-v2'])
    return new Response(JSON.stringify(registersNothing ? {} : {photo_id: 7}))
  }) as typeof fetch
  render(
    <Provider store={root.store}>
      <ThemeProvider theme={lightTheme}>
        <Form />
      </ThemeProvider>
    </Provider>,
  )
})
afterEach(() => jest.useRealTimers())

const settle = () => act(() => jest.advanceTimersByTimeAsync(1000))
const press = async (name: string) => {
  fireEvent.press(screen.getByText(name))
  await settle()
  await settle() // the menu closes
}

async function take(path: string) {
  jest
    .mocked(photos.takePhoto)
    .mockResolvedValue({path, filename: path, mime: 'image/jpeg', width: 1, height: 1})
  fireEvent.press(screen.getByLabelText('Add a photo'))
  await settle()
  await press('Take photo')
}
const shown = () => screen.getByLabelText('Photo of the asset').findByType('Image' as never).props.source.uri

it.each<[string, Outcome]>([
  ['the upload is refused', 'refused'],
  ['the new photo gets no id', 'unregistered'],
])('shows the previous photo again if %s', async (_, outcome) => {
  await take('a.jpg')
  expect(isUploading()).toBe(true)
  await ends['a.jpg']('stored')
  expect(value).toEqual({original_filename: 'a.jpg', url: 'https://cdn/a.jpg', photo_id: 7})

  await take('b.jpg')
  expect(shown()).toBe('b.jpg')
  await ends['b.jpg'](outcome)
  expect(root.store.getState().toast.message.text).toBe('Failed to upload image, try again.')
  expect([shown(), value?.original_filename]).toEqual(['a.jpg', 'a.jpg'])
  expect(isUploading()).toBe(false)
})

it('keeps the latest photo if uploads finish out of order, and none if it was removed meanwhile', async () => {
  await take('a.jpg')
  await take('b.jpg')
  await ends['b.jpg']('stored')
  await ends['a.jpg']('stored')
  expect([shown(), value?.original_filename]).toEqual(['b.jpg', 'b.jpg'])

  await take('c.jpg')
  fireEvent.press(screen.getByLabelText('Add a photo'))
  await settle()
  await press('Remove photo')
  await ends['c.jpg']('stored')
  expect(value).toBeUndefined()
})

it('continues an upload while another page is shown, and shows no error after the form is closed', async () => {
  await take('a.jpg')
  await press('Turn the page')
  await press('Turn the page')
  expect([shown(), isUploading()]).toEqual(['a.jpg', true])
  await ends['a.jpg']('stored')
  expect([value?.original_filename, isUploading()]).toEqual(['a.jpg', false])

  await take('b.jpg')
  root.store.dispatch(dismissToast())
  screen.unmount()
  await ends['b.jpg']('refused')
  expect(root.store.getState().toast.isVisible).toBe(false)
})
