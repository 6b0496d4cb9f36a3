import {fireEvent, render, screen} from '@testing-library/react-native'

import {links} from '@/platform/links'

import {addressMatcher, Autolink} from './Autolink'
import {navRef} from './navRef'

it.each([
  ['Leak at 1200 North Main Street, Denver 80202. Hurry', ['1200 North Main Street, Denver 80202']],
  ['12 Elm St. by the gate', ['12 Elm St.']],
  ['12 Elm St,\nTulsa 74115', ['12 Elm St,']],
  ['1234567 Elm Street', []],
  ['14 Rolling Stone', ['14 Rolling St']],
  ['14 Rolling Stone Road', ['14 Rolling Stone Road']],
])('finds the street addresses in "%s"', (text, addresses) => {
  expect(text.match(addressMatcher.pattern) ?? []).toEqual(addresses)
})

it('shows nothing if there is no text', () => {
  render(<Autolink text={null} testID="text" />)
  expect(screen.getByTestId('text')).toHaveTextContent('')
})

it('calls a pressed phone number, and opens a pressed street address on the map', async () => {
  const openUrl = jest.spyOn(links, 'openUrl').mockResolvedValue()
  jest.spyOn(links, 'canOpenUrl').mockResolvedValue(true)
  jest.spyOn(navRef, 'getCurrentRoute').mockReturnValue({key: '', name: 'WorkOrderDetailsRedesign'})
  const onPress = jest.fn()
  const press = async (text: string) => {
    fireEvent.press(screen.getByText(text), {preventDefault() {}})
    await Promise.resolve()
    return openUrl.mock.lastCall?.[0]
  }
  render(<Autolink text="Call 918-555-0101, gate at 12 Main Street" onPress={onPress} />)
  expect(await press('918-555-0101')).toBe('tel:9185550101')
  expect(onPress).toHaveBeenCalledTimes(1)
  expect(await press('12 Main Street')).toContain('query=12%20Main%20Street')
  expect(onPress).toHaveBeenCalledTimes(1)
})
