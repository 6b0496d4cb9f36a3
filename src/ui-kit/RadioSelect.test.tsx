import {fireEvent, render, screen} from '@testing-library/react-native'

import {RadioSelect} from './RadioSelect'

const options = [
  {key: 'One', value: 1},
  {key: 'Two', value: 2},
  {key: 'Three', value: 3},
]

it('tells the first option, then the default one, then each other one that is pressed', () => {
  const told: (string | undefined)[] = []
  const onChange = (option?: {key: string}) => void told.push(option?.key)
  render(<RadioSelect options={options} onChange={onChange} defaultIndex={2} />)
  fireEvent.press(screen.getByText('Three'))
  fireEvent.press(screen.getByText('Two'))
  expect(told).toEqual(['One', 'Three', 'Two'])
})
