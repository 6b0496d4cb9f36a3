import {fireEvent, render, screen} from '@testing-library/react-native'
import {AccessibilityInfo} from 'react-native'

import {QuantityPicker} from './QuantityPicker'

it('announces the new quantity to screen readers', () => {
  const say = jest.spyOn(AccessibilityInfo, 'announceForAccessibility')
  const setQuantity = jest.fn()
  render(<QuantityPicker current={2} max={5} setQuantity={setQuantity} />)
  fireEvent.press(screen.getByLabelText('One more'))
  expect(setQuantity).toHaveBeenCalledWith(3)
  expect(say).toHaveBeenCalledWith('3')
})
