import {act, fireEvent, render, screen} from '@testing-library/react-native'

import {ModalPicker} from './ModalPicker'

beforeEach(() => jest.useFakeTimers())
afterEach(() => jest.useRealTimers())

const renderPicker = (props: Partial<React.ComponentProps<typeof ModalPicker>> = {}) => {
  const selectItem = jest.fn()
  render(
    <ModalPicker
      headerText="Severity"
      pickerValues={['Cab', 'ABC', 'xyz']}
      selectItem={selectItem}
      cancelPress={() => {}}
      isVisible
      {...props}
    />,
  )
  return selectItem
}

it('finds entries by part of their text, and selects the last one tapped', () => {
  const selectItem = renderPicker({selectedItem: 'xyz'})
  fireEvent.changeText(screen.getByPlaceholderText('Search Items'), 'ab')
  expect(screen.getAllByText(/^(cab|abc|xyz)$/i).map(entry => entry.props.children)).toEqual([
    'xyz',
    'Cab',
    'ABC',
  ])

  fireEvent.press(screen.getByText('Cab'))
  fireEvent.press(screen.getByText('ABC'))
  expect(selectItem).not.toHaveBeenCalled()
  fireEvent.press(screen.getByText('Select'))
  act(() => jest.advanceTimersByTime(500)) // the button reacts half a second after the last press
  expect(selectItem.mock.calls).toEqual([['ABC']])
})

it('leaves out entries without a name', () => {
  renderPicker({pickerValues: [null as never, 'Cab']})
  expect(screen.getByText('Cab')).toBeVisible()
})

it.each([
  ['an empty list', {}, ['None Selected', 'Use search to list results']],
  ['a list that is loaded on opening', {onOpenCallback: () => {}}, ['None Selected', 'None Selected']],
  ['a search without results', {searchText: 'q'}, ['None Selected']],
])('shows the right text for %s', (_, props, texts) => {
  renderPicker({pickerValues: [], ...props})
  const shown = screen.getAllByText(/None Selected|Use search/).map(text => text.props.children)
  expect(shown).toEqual(texts)
})
