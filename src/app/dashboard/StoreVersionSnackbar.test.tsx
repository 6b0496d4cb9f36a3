import {act, fireEvent, render, screen} from '@testing-library/react-native'
import {SafeAreaProvider} from 'react-native-safe-area-context'

import {BuildConfig} from '@/config/BuildConfig'
import {useLaunchDarklyContext} from '@/flags/LaunchDarklyProvider'
import {links} from '@/platform/links'
import {checkStoreVersion} from '@/platform/storeVersion'

import {StoreVersionSnackbar} from './StoreVersionSnackbar'

jest.mock('@/config/BuildConfig', () => ({BuildConfig: {}}))
jest.mock('@/flags/LaunchDarklyProvider', () => ({useLaunchDarklyContext: jest.fn()}))
jest.mock('@/platform/storeVersion', () => ({checkStoreVersion: jest.fn()}))
jest.mock('@/platform/links', () => ({links: {openUrl: jest.fn(async () => {})}}))

const NO_INSETS = {top: 0, right: 0, bottom: 0, left: 0}

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

async function show(level: string, isFlagOn: boolean, isNeeded = true, storeUrl = '') {
  Object.assign(BuildConfig, {level})
  const flags = {'ambrel-app-update-prompt': isFlagOn}
  jest.mocked(useLaunchDarklyContext).mockReturnValue({flags} as never)
  jest.mocked(checkStoreVersion).mockReset().mockResolvedValue({isNeeded, storeUrl})
  render(
    <SafeAreaProvider initialMetrics={{frame: {x: 0, y: 0, width: 390, height: 844}, insets: NO_INSETS}}>
      <StoreVersionSnackbar />
    </SafeAreaProvider>,
  )
  await act(() => jest.advanceTimersByTimeAsync(1000))
  return screen.queryByText('Update')
}

it.each([
  ['production', true, true, true],
  ['production', true, false, false],
  ['production', false, true, false],
  ['staging', true, true, false],
])(
  'shows "Update" in a %s build (flag: %s, newer version: %s): %s',
  async (level, flag, isNeeded, invites) => {
    expect((await show(level, flag, isNeeded)) !== null).toBe(invites)
    expect(checkStoreVersion).toHaveBeenCalledTimes(level === 'production' && flag ? 1 : 0)
  },
)

it.each([
  ['https://store.test/ambrel', 'https://store.test/ambrel'],
  ['', expect.stringContaining('apple.com')],
])('opens the store page "%s", or the default page if there is none', async (storeUrl, page) => {
  fireEvent.press((await show('production', true, true, storeUrl))!)
  expect(links.openUrl).toHaveBeenLastCalledWith(page)
})
