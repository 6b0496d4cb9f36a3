/**
 * Writes the drawings of all icons that the app uses into one file, so that the bundle contains no others.
 * To use another icon, add its name here (or its token in src/ui-kit/tokens.ts) and run `npm run icons`.
 */
import {copyFileSync, mkdirSync, readdirSync, readFileSync, writeFileSync} from 'node:fs'
import {join} from 'node:path'

import {ICONS} from '../src/ui-kit/tokens'
import {root} from './run'

/** The icon names of the kit, each with its Phosphor glyph. Each icon has a regular, a light and a solid style. */
const KIT_GLYPHS = {
  'barcode-scan': 'barcode',
  bolt: 'lightning',
  building: 'buildings',
  'business-time': 'briefcase',
  calendar: 'calendar-blank',
  camera: 'camera',
  'check-circle': 'check-circle',
  'check-square': 'check-square',
  circle: 'circle',
  'clipboard-list': 'clipboard-text',
  clock: 'clock',
  'cloud-download': 'cloud-arrow-down',
  comment: 'chat-circle',
  'comment-lines': 'chat-circle-text',
  'dot-circle': 'radio-button',
  'exclamation-circle': 'warning-circle',
  'exclamation-square': 'warning-octagon',
  'exclamation-triangle': 'warning',
  file: 'file',
  'file-archive': 'file-zip',
  'file-excel': 'file-xls',
  'file-image': 'file-image',
  'file-pdf': 'file-pdf',
  'file-word': 'file-doc',
  frown: 'smiley-sad',
  hourglass: 'hourglass',
  image: 'image',
  images: 'images',
  lock: 'lock',
  'map-marked': 'map-trifold',
  pause: 'pause',
  'pencil-alt': 'pencil-simple',
  'pencil-ruler': 'pencil-ruler',
  'plus-circle': 'plus-circle',
  'question-circle': 'question',
  'shipping-fast': 'truck',
  square: 'square',
  stopwatch: 'timer',
  'times-circle': 'x-circle',
  trash: 'trash',
  truck: 'truck',
}

/**
 * Glyphs that consist only of strokes. Phosphor's filled style would draw a filled box around them, so their solid
 * style uses Phosphor's bold one.
 */
const KIT_STROKE_GLYPHS = {
  'arrow-to-bottom': 'arrow-line-down',
  'arrow-to-left': 'arrow-line-left',
  'arrow-to-right': 'arrow-line-right',
  ban: 'prohibit',
  check: 'check',
  'chevron-left': 'caret-left',
  'chevron-right': 'caret-right',
  'clipboard-list-check': 'list-checks',
  'grip-vertical': 'dots-six-vertical',
  history: 'clock-counter-clockwise',
  'level-up': 'arrow-elbow-right-up',
  minus: 'minus',
  plus: 'plus',
  route: 'path',
  search: 'magnifying-glass',
  'signal-1': 'cell-signal-low',
  'signal-2': 'cell-signal-medium',
  'signal-3': 'cell-signal-high',
  'signal-4': 'cell-signal-full',
  'spinner-third': 'circle-notch',
  sync: 'arrows-clockwise',
  times: 'x',
}

/** Names of Remix glyphs that the app uses in addition to those in the icon tokens of the kit. */
const REMIX_GLYPHS = [
  'add-line',
  'alert-line',
  'align-left',
  'arrow-down-s-line',
  'arrow-left-line',
  'arrow-left-s-line',
  'arrow-right-s-line',
  'arrow-up-s-line',
  'barcode-line',
  'battery-low-line',
  'bluetooth-line',
  'calendar-line',
  'camera-2-fill',
  'camera-line',
  'chat-3-fill',
  'chat-3-line',
  'check-line',
  'checkbox-blank-line',
  'checkbox-circle-line',
  'checkbox-fill',
  'close-circle-fill',
  'close-circle-line',
  'close-line',
  'delete-bin-line',
  'equalizer-line',
  'error-warning-line',
  'file-upload-line',
  'gas-station-line',
  'global-line',
  'home-4-line',
  'home-5-line',
  'image-line',
  'lock-2-line',
  'map-line',
  'menu-line',
  'more-2-fill',
  'navigation-fill',
  'pencil-line',
  'pie-chart-line',
  'plug-2-line',
  'search-line',
  'settings-line',
  'shape-line',
  'user-line',
  'vidicon-line',
]

const phosphor = join(root, 'node_modules/@phosphor-icons/core')
const remix = join(root, 'node_modules/remixicon')
const target = join(root, 'src/ui-kit/icons')

/** Returns the path of an SVG drawing. Throws if the drawing has several shapes, because the others would be lost. */
function pathOf(file: string, viewBox: string) {
  const svg = readFileSync(file, 'utf8')
  const shapes = svg.match(/<(?!svg|\/)\w+/g) ?? []
  const path = / d="([^"]+)"/.exec(svg)?.[1]
  if (shapes.length !== 1 || !path || !svg.includes(`viewBox="${viewBox}"`)) {
    throw new Error(`${file} is not one path on "${viewBox}"`)
  }
  return path
}

function kitGlyph(source: string, solid: 'fill' | 'bold') {
  const read = (weight: string) =>
    pathOf(
      join(phosphor, 'assets', weight, `${source}${weight === 'regular' ? '' : `-${weight}`}.svg`),
      '0 0 256 256',
    )
  return {regular: read('regular'), light: read('light'), solid: read(solid)}
}

/** "delete-bin-7-fill" → "deleteBin7Fill" */
const camelCase = (name: string) => name.replace(/-(\w)/g, (_, letter: string) => letter.toUpperCase())

const remixFiles = new Map(
  readdirSync(join(remix, 'icons'), {recursive: true, withFileTypes: true})
    .filter(entry => entry.name.endsWith('.svg'))
    .map(entry => [camelCase(entry.name.slice(0, -'.svg'.length)), join(entry.parentPath, entry.name)]),
)

function remixGlyph(name: string) {
  const file = remixFiles.get(name)
  if (!file) throw new Error(`Remix has no glyph ${name}`)
  return pathOf(file, '0 0 24 24')
}

const byName = <Value>(entries: [string, Value][]) =>
  Object.fromEntries(entries.sort(([a], [b]) => (a < b ? -1 : 1)))

const kitGlyphs = byName([
  ...Object.entries(KIT_GLYPHS).map(([name, source]) => [name, kitGlyph(source, 'fill')] as [string, object]),
  ...Object.entries(KIT_STROKE_GLYPHS).map(
    ([name, source]) => [name, kitGlyph(source, 'bold')] as [string, object],
  ),
])
const remixNames = new Set([...REMIX_GLYPHS.map(camelCase), ...Object.values(ICONS)])
const remixGlyphs = byName([...remixNames].map(name => [name, remixGlyph(name)]))

mkdirSync(join(target, 'licenses'), {recursive: true})
copyFileSync(join(phosphor, 'LICENSE'), join(target, 'licenses/phosphor-icons.txt'))
copyFileSync(join(remix, 'License'), join(target, 'licenses/remixicon.txt'))
writeFileSync(
  join(target, 'glyphs.generated.ts'),
  `// Written by \`npm run icons\`. Do not edit: the list of names is in scripts/icons.ts.

/** Phosphor Icons (licenses/phosphor-icons.txt): paths on a square of 256. */
export const kitGlyphs = ${JSON.stringify(kitGlyphs, null, 2)}

/** Remix Icon (licenses/remixicon.txt): paths on a square of 24. */
export const remixGlyphs = ${JSON.stringify(remixGlyphs, null, 2)}
`,
)
console.log(`${Object.keys(kitGlyphs).length} kit glyphs, ${Object.keys(remixGlyphs).length} Remix glyphs`)
