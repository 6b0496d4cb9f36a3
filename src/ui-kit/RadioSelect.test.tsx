import {fireEvent, render, screen} from '@testing-library/react-native'

import {RadioSelect} from './RadioSelect'

const options = [
  {key: 'One', value: 1},
  {key: 'Two', value: 2},
  {key: 'Three', value: 3},
]

it('calls onChange with the first option, then with the default, then with each new selection', () => {
  const told: (string | undefined)[] = []
  const onChange = (option?: {key: string}) => void told.push(option?.key)
  render(<RadioSelect options={options} onChange={onChange} defaultIndex={2} />)
  fireEvent.press(screen.getByText('Three'))
  fireEvent.press(screen.getByText('Two'))
  expect(told).toEqual(['One', 'Three', 'Two'])
})
