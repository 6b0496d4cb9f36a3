import {fireEvent, render, screen, waitFor} from '@testing-library/react-native'
import {Text} from 'react-native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {navRef} from '@/components/navRef'
import {shareSheet} from '@/platform/shareSheet'

import {Share} from './Share'

const result = {action: 'sharedAction', activityType: 'mail'} as const
const open = jest.spyOn(shareSheet, 'open').mockResolvedValue(result)
const tick = jest.spyOn(shareSheet, 'tick').mockReturnValue()
const report = jest.spyOn(AnalyticsEventCatalog.events.global.press, 'share').mockReturnValue()

jest.spyOn(navRef, 'getCurrentRoute').mockReturnValue({key: '', name: 'AssetDetails'})

beforeEach(() => jest.clearAllMocks())

it('shares a value on a long press and reports it to analytics', async () => {
  const onLongPress = jest.fn()
  render(
    <Share content={1234} onLongPress={onLongPress}>
      <Text>VIN</Text>
    </Share>,
  )
  fireEvent.press(screen.getByText('VIN'))
  expect(open).not.toHaveBeenCalled()

  fireEvent(screen.getByText('VIN'), 'longPress')
  await waitFor(() => expect(onLongPress).toHaveBeenCalledWith(result))
  expect(open).toHaveBeenCalledWith({message: '1234'}, undefined)
  expect(tick).toHaveBeenCalled()
  expect(report).toHaveBeenCalledWith({
    text: '1234',
    screen: 'AssetDetails',
    action: 'sharedAction',
    activity_type: 'mail',
  })
})

it('does not open the share sheet for an empty value', () => {
  render(
    <Share content="" pressTrigger="onPress">
      <Text>VIN</Text>
    </Share>,
  )
  fireEvent.press(screen.getByText('VIN'))
  expect(open).not.toHaveBeenCalled()
})
