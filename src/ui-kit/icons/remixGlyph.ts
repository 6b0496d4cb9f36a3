import {remixGlyphs} from './glyphs.generated'

export {remixGlyphs}
export type RemixGlyphName = keyof typeof remixGlyphs

/**
 * Returns the path of an icon on a square of 24, or undefined for an unknown name.
 * Accepts the set's own names ("ri-home-4-line") and the names in the icon tokens ("home4Line").
 */
export function remixGlyph(name: string): string | undefined {
  const key = name.replace(/^ri-/, '').replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase())
  return Object.hasOwn(remixGlyphs, key) ? remixGlyphs[key as RemixGlyphName] : undefined
}
