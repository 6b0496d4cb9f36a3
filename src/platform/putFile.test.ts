import {openLocalFile} from './localFile'
import {putFile} from './putFile'

jest.mock('./localFile', () => ({openLocalFile: jest.fn()}))

it.each([
  [200, true],
  [204, true],
  [302, false],
  [403, false],
  [500, false],
])('after an answer with status %d, calls a file stored: %s', async (status, isStored) => {
  const file = {upload: async () => ({status})}
  jest.mocked(openLocalFile).mockResolvedValue(file as never)
  const upload = putFile('https://files/1', {uri: 'file:///tmp/1.jpg', type: 'image/jpeg'})
  expect(
    await upload.then(
      () => true,
      () => false,
    ),
  ).toBe(isStored)
})
