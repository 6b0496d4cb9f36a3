import {LinkifyIt} from 'linkify-it'

/** Something in a text that can be opened. */
export type TextLink = {type: string; matchedText: string; label: string; url: string}

/** A kind of link that a pattern can find. The pattern needs the flag "g", so that it finds all links. */
export type LinkMatcher = {type: string; pattern: RegExp; toUrl: (matchedText: string) => string}

type Found = TextLink & {index: number}
type Piece = string | TextLink

const linkify = new LinkifyIt({
  fuzzyLink: true,
  // Only endings that are not words. In "Changed the filter.No leaks" a space is missing, and "filter.No" is no link.
  tlds: ['com', 'org', 'net', 'gov', 'edu', 'io', 'ca', 'mx', 'uk', 'au', 'nz'],
})
linkify.add('ftp:', null).add('//', null)

const findWebAndMail = (text: string): Found[] =>
  (linkify.match(text) ?? []).map(({index, raw, schema, url}) => ({
    index,
    type: schema === 'mailto:' ? 'email' : 'url',
    matchedText: raw,
    label: raw.replace(/^(https?:\/\/|mailto:)/i, '').replace(/\/$/, ''),
    url,
  }))

const AMERICAN_NUMBER = String.raw`(?:\+1[ .-]?|1[ .-])?(?:\([2-9]\d\d\) ?|[2-9]\d\d[ .-]?)[2-9]\d\d[ .-]?\d{4}`
const NUMBER_WITH_COUNTRY = String.raw`\+\d{1,3}[ .-]?(?:\(0\) ?)?\d{1,4}(?:[ .-]?\d{2,4}){2,4}`
const NUMBER_FROM_ZERO = String.raw`\(?0\d{1,4}\)?[ .-]\d{3,4}[ .-]?\d{3,4}`

/**
 * Returns the address that dials a phone number. It keeps a "+" at the start, and dials an extension after a pause. It
 * drops a zero in brackets, because that zero is dialled only within its country.
 */
export const toPhoneUrl = (text: string) =>
  `tel:${text
    .replace('(0)', '')
    .replace(/(?<=\d)\W*(ext|x|#)/i, ',')
    .replace(/[^\d+,]/g, '')}`

/** Finds phone numbers. Digits that are part of a serial number, a reading or a date are no phone number. */
const PHONE: LinkMatcher = {
  type: 'phone',
  pattern: new RegExp(
    String.raw`(?<![\w.+-])(?:${AMERICAN_NUMBER}|${NUMBER_WITH_COUNTRY}|${NUMBER_FROM_ZERO})(?!\w|[.-]\d)`,
    'g',
  ),
  toUrl: toPhoneUrl,
}

const findBy =
  ({type, pattern, toUrl}: LinkMatcher) =>
  (text: string): Found[] =>
    Array.from(text.matchAll(pattern), ({index, 0: match}) => ({
      index,
      type,
      matchedText: match,
      label: match,
      url: toUrl(match),
    }))

function cut(text: string, links: Found[]) {
  const pieces: Piece[] = []
  let end = 0
  for (const {index, ...link} of links) {
    pieces.push(text.slice(end, index), link)
    end = index + link.matchedText.length
  }
  return [...pieces, text.slice(end)].filter(piece => piece !== '')
}

/**
 * Cuts a text into links and the text between them. The given matchers run last, because a loose pattern could match
 * from the middle of a phone number.
 */
export function findLinks(
  text: string,
  {
    phone = true,
    email = true,
    matchers = [],
  }: {phone?: boolean; email?: boolean; matchers?: LinkMatcher[]} = {},
) {
  const findUsual = (part: string) => findWebAndMail(part).filter(({type}) => email || type !== 'email')
  const finders = [findUsual, ...[...(phone ? [PHONE] : []), ...matchers].map(findBy)]
  return finders.reduce<Piece[]>(
    (pieces, find) => pieces.flatMap(piece => (typeof piece === 'string' ? cut(piece, find(piece)) : piece)),
    [text],
  )
}
