import {findLinks, toPhoneUrl} from './findLinks'

const linksIn = (text: string) =>
  findLinks(text).flatMap(piece => (typeof piece === 'string' ? [] : piece.url))

it.each([
  [
    'See https://corvane.com/wo/12/ and www.corvane.com.',
    ['https://corvane.com/wo/12/', 'http://www.corvane.com'],
  ],
  ['Ask jo@corvane.com', ['mailto:jo@corvane.com']],
  [
    'Call (303) 555-0147, 1-800-555-0147 or 9185550101.',
    ['tel:3035550147', 'tel:18005550147', 'tel:9185550101'],
  ],
  ['+44 20 7946 0958, 09 123 4567', ['tel:+442079460958', 'tel:091234567']],
  ['Changed the filter.No leaks. Done.It works', []],
  ['Serial 12345678901, 4500123456, A303-555-0147', []],
  ['Due 03-08-2026, 10.5 x 120.25, part 303-555-0147-2', []],
  ['javascript:alert(1) ftp://corvane.com //corvane', []],
])('finds links, e-mail addresses and phone numbers in "%s"', (text, urls) => {
  expect(linksIn(text)).toEqual(urls)
})

it('keeps every character of a text, and shows web addresses without "https://"', () => {
  const text = ' Two\nlines: https://corvane.com/ \n'
  const pieces = findLinks(text)
  expect(pieces.map(piece => (typeof piece === 'string' ? piece : piece.matchedText)).join('')).toBe(text)
  expect(pieces[1]).toMatchObject({label: 'corvane.com'})
})

it.each(['(918) 555-0147 ext. 20', '918.555.0147x20', '918-555-0147 (ext. 20)', '918 555 0147, #20'])(
  'dials the extension of %s after a pause',
  text => {
    expect(toPhoneUrl(text)).toBe('tel:9185550147,20')
  },
)
