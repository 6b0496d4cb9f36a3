import {StyleSheet} from 'react-native'

import {getStyles} from './buttonStyles'

const plain = {
  buttonType: 'default',
  outline: false,
  size: 'default',
  disabled: false,
  rounded: false,
} as const

const looksOf = (options: Partial<Parameters<typeof getStyles>[0]>) => {
  const {container, title} = getStyles({...plain, ...options})
  const {backgroundColor, borderColor, borderRadius, opacity} = StyleSheet.flatten(container)
  return {backgroundColor, borderColor, borderRadius, opacity, title: StyleSheet.flatten(title).color}
}

const BLUE = 'rgba(0,110,243,1)'

it.each([
  ['default', {}, {backgroundColor: BLUE, borderColor: BLUE, borderRadius: 4, title: '#fff'}],
  [
    'secondary with an outline',
    {buttonType: 'secondary', outline: true},
    {backgroundColor: 'transparent', borderColor: 'rgba(146,157,169,1)', title: BLUE},
  ],
  [
    'a link has no outline',
    {buttonType: 'link', outline: true},
    {borderColor: 'transparent', title: '#1e90ff'},
  ],
  ['disabled', {disabled: true, buttonType: 'negative'}, {backgroundColor: '#dd1a22', opacity: 0.65}],
  [
    "the caller's styles win",
    {rounded: true, containerStyle: {borderRadius: 7}, textStyle: {color: 'red'}},
    {borderRadius: 7, title: 'red'},
  ],
] as const)('styles a button: %s', (_, options, looks) => {
  expect(looksOf(options)).toMatchObject(looks)
})
