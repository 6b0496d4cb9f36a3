import {render, screen} from '@testing-library/react-native'
import type {ComponentProps} from 'react'
import {Text} from 'react-native'

import {DetailLineItem} from './DetailLineItem'

const onPress = () => {}
const check = <Text>check</Text>

type End = {chevron?: true; check?: true; pressable?: true} | null
const cases: [string, ComponentProps<typeof DetailLineItem>, End][] = [
  ['hides a label without a value', {}, null],
  ['hides a label with the value 0', {value: 0}, null],
  ['shows a label with a badge but no value', {badge: {value: 3}}, {}],
  ['shows a label without a value if forced', {forceShow: true}, {}],
  ["shows a value without a chevron if it can't be pressed", {value: 'Dallas'}, {}],
  ['shows a chevron if it can be pressed', {value: 'Dallas', onPress}, {chevron: true, pressable: true}],
  ['shows a right icon', {forceShow: true, rightIcon: check}, {check: true}],
  ['ignores a right icon and a press if both are set', {forceShow: true, rightIcon: check, onPress}, {}],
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
