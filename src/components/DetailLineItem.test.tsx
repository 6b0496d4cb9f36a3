import {render, screen} from '@testing-library/react-native'
import type {ComponentProps} from 'react'
import {Text} from 'react-native'

import {DetailLineItem} from './DetailLineItem'

const onPress = () => {}
const check = <Text>check</Text>

type End = {chevron?: true; check?: true; pressable?: true} | null
const cases: [string, ComponentProps<typeof DetailLineItem>, End][] = [
  ['a label alone', {}, null],
  ['a value of 0', {value: 0}, null],
  ['a badge alone', {badge: {value: 3}}, {}],
  ['a forced label', {forceShow: true}, {}],
  ['a value', {value: 'Dallas'}, {}],
  ['a value and a press', {value: 'Dallas', onPress}, {chevron: true, pressable: true}],
  ['a right icon', {forceShow: true, rightIcon: check}, {check: true}],
  ['a right icon and a press', {forceShow: true, rightIcon: check, onPress}, {}],
]

it.each(cases)('%s', (_, props, end) => {
  render(<DetailLineItem label="Branch" chevronStyle={{opacity: 0.9}} {...props} />)
  expect(screen.queryByText('Branch') !== null).toBe(end !== null)
  expect({
    chevron: JSON.stringify(screen.toJSON()).includes('"opacity":0.9') || undefined,
    check: screen.queryByText('check') ? true : undefined,
    pressable: screen.queryByRole('button') ? true : undefined,
  }).toEqual(end ?? {})
})
