import {Linking} from 'react-native'

import {links} from './links'

it.each([
  ['https://files.test/manual.pdf', true],
  ['tel:5550100', true],
  ['ambrel://mimicLink?mimicPayload=104', false],
  ['intent://scan/#Intent;scheme=zxing;end', false],
])('allows a text to open the link %s: %s', async (url, mayOpen) => {
  jest.spyOn(Linking, 'canOpenURL').mockResolvedValue(true)
  expect(await links.canOpenUrl(url)).toBe(mayOpen)
})
