import type {Token, Tokens} from 'marked'

/** Handles what the Markdown lexer leaves to browsers: entities such as `&amp;`, HTML, and pictures inside texts. */

const ENTITIES: Record<string, string> = {
  amp: '&',
  lt: '<',
  gt: '>',
  quot: '"',
  apos: "'",
  nbsp: '\u00a0',
  deg: '°',
  ndash: '–',
  mdash: '—',
  hellip: '…',
}

export const decode = (text: string) =>
  text.replace(/&(?:#(\d{1,6})|#x([\da-f]{1,5})|(\w+));/gi, (whole, decimal, hex, name) =>
    name ? (ENTITIES[name] ?? whole) : String.fromCodePoint(decimal ? Number(decimal) : parseInt(hex, 16)),
  )

export const childrenOf = (token: Token) => ('tokens' in token ? token.tokens : undefined)

const textToken = (text: string): Tokens.Text => ({type: 'text', raw: text, text})

const attributeOf = (tag: string, name: string) =>
  new RegExp(`\\s${name}\\s*=\\s*("[^"]*"|'[^']*'|[^\\s>]+)`, 'i')
    .exec(tag)?.[1]
    .replace(/^["']|["']$/g, '') ?? ''

const isPictureTag = (html: string) => /^<img\b/i.test(html)

const readPictureTag = (tag: string): Tokens.Image => ({
  type: 'image',
  raw: tag,
  href: attributeOf(tag, 'src'),
  title: null,
  text: attributeOf(tag, 'alt'),
  tokens: [],
})

const UNSEEN = /<!--.*?-->|<(script|style)\b.*?<\/\1>/gis
const MARKS_WORDS = /<\/?(a|b|code|em|font|i|mark|s|small|span|strong|sub|sup|u)\b[^>]*>/gi

/** Returns the texts and pictures of some HTML. Each paragraph, list entry and table cell gets its own line. */
export const readHtml = (html: string) =>
  html
    .replace(UNSEEN, '')
    .replace(MARKS_WORDS, '')
    .replace(/\s+/g, ' ')
    .split(/(<img\b[^>]*>)|<\/?[a-z][^>]*>/i)
    .filter(piece => piece?.trim())
    .map(piece => (isPictureTag(piece) ? readPictureTag(piece) : textToken(piece.trim())))

/** Removes the space at the start of a text after a picture, because it would indent the new line. */
const withoutIndent = (token: Token) =>
  token.type === 'text' && !childrenOf(token) ? textToken(token.text.trimStart()) : token

type Piece = Token[] | Tokens.Image

/** Splits a line at its pictures. Returns the pictures, and the texts before, between and after them. */
export function splitAtPictures(tokens: Token[]): Piece[] {
  const pieces: Piece[] = []
  const write = (token: Token) => {
    const last = pieces.at(-1)
    if (Array.isArray(last)) last.push(token)
    else if (token.raw.trim()) pieces.push([withoutIndent(token)])
  }
  for (const token of tokens) {
    if (token.type === 'image') pieces.push(token as Tokens.Image)
    else if (token.type === 'html' && isPictureTag(token.raw)) pieces.push(readPictureTag(token.raw))
    else if (!childrenOf(token)) write(token)
    else {
      for (const piece of splitAtPictures(childrenOf(token)!)) {
        if (Array.isArray(piece)) write({...token, tokens: piece} as Token)
        else {
          pieces.push(piece)
          // Pictures can't be pressed. So the name of a linked picture follows as a text with the link.
          if (token.type === 'link') write({...token, tokens: [textToken(nameOf(piece))]} as Token)
        }
      }
    }
  }
  return pieces
}

export const nameOf = ({text}: Tokens.Image) => decode(text) || 'Picture'
