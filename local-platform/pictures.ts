/** Draws machines that replace photos, so that lists and maps look like those of a real fleet. */

const rect = (x: number, y: number, width: number, height: number, fill: string, radius = 4) =>
  `<rect x="${x}" y="${y}" width="${width}" height="${height}" rx="${radius}" fill="${fill}"/>`
const shape = (points: string, fill: string) => `<polygon points="${points}" fill="${fill}"/>`
const bar = (points: string, color: string, width = 12) =>
  `<polyline points="${points}" fill="none" stroke="${color}" stroke-width="${width}" stroke-linecap="round" stroke-linejoin="round"/>`
const wheel = (x: number, radius = 20) =>
  `<circle cx="${x}" cy="${244 - radius}" r="${radius}" fill="#23282d"/><circle cx="${x}" cy="${244 - radius}" r="${radius * 0.45}" fill="#b9c1c8"/>`
const tracks = (x: number, width: number) =>
  rect(x, 206, width, 38, '#23282d', 19) + rect(x + 14, 218, width - 28, 14, '#59626a', 7)

const DARK = '#2f373e'
const STEEL = '#8d979f'
const GLASS = '#bfe0ee'

/** Draws each kind of machine in a picture of 400 by 300. The ground is at y = 244. */
const MACHINES = {
  'scissor-lift': color =>
    wheel(140, 17) +
    wheel(262, 17) +
    rect(108, 196, 186, 30, color) +
    bar('122,194 280,160 122,126 280,96', STEEL, 8) +
    bar('280,194 122,160 280,126 122,96', STEEL, 8) +
    rect(104, 82, 194, 14, color) +
    bar('108,82 108,44 294,44 294,82', DARK, 5) +
    bar('108,62 294,62', DARK, 4),
  'boom-lift': color =>
    wheel(110, 22) +
    wheel(214, 22) +
    rect(86, 192, 152, 26, DARK) +
    rect(104, 158, 108, 36, color) +
    bar('128,160 92,108 246,84', color, 16) +
    bar('246,84 318,66', STEEL, 10) +
    rect(312, 58, 46, 10, color) +
    bar('316,58 316,26 354,26 354,58', DARK, 5),
  telehandler: color =>
    wheel(118, 30) +
    wheel(248, 30) +
    rect(86, 168, 196, 34, color) +
    shape('138,168 150,112 206,112 212,168', DARK) +
    shape('150,160 158,120 200,120 204,160', GLASS) +
    bar('96,158 320,104', color, 18) +
    bar('320,104 326,160 372,160', DARK, 7),
  'track-loader': color =>
    tracks(104, 172) +
    rect(112, 150, 150, 60, color) +
    rect(146, 98, 88, 62, DARK) +
    rect(156, 106, 68, 44, GLASS) +
    bar('118,138 232,128 296,196', color, 14) +
    shape('290,184 352,196 346,240 296,236', DARK),
  excavator: color =>
    tracks(74, 160) +
    rect(84, 150, 126, 54, color, 10) +
    rect(146, 98, 62, 60, DARK) +
    rect(154, 106, 46, 40, GLASS) +
    bar('196,166 246,66 316,92', color, 18) +
    bar('316,92 330,176', color, 13) +
    shape('314,172 350,168 352,208 318,216', DARK),
  roller: color =>
    `<circle cx="126" cy="206" r="38" fill="${STEEL}"/><circle cx="276" cy="206" r="38" fill="${STEEL}"/>` +
    shape('92,176 308,176 292,140 110,140', color) +
    bar('152,140 152,78 252,78 252,140', DARK, 6) +
    rect(140, 70, 124, 12, color) +
    rect(184, 122, 34, 20, DARK),
  forklift: color =>
    wheel(126, 20) +
    wheel(232, 24) +
    rect(98, 158, 158, 54, color, 10) +
    bar('124,158 136,84 226,84 240,158', DARK, 7) +
    rect(152, 138, 40, 22, DARK) +
    bar('272,232 272,58', DARK, 9) +
    bar('280,178 280,232 352,232', STEEL, 8),
  towable: color =>
    wheel(196, 24) +
    bar('292,214 366,226 366,242', DARK, 7) +
    rect(96, 126, 200, 90, color, 10) +
    [0, 1, 2, 3].map(row => rect(116, 144 + row * 14, 72, 6, DARK, 2)).join('') +
    rect(222, 144, 52, 40, DARK),
  'light-tower': color =>
    wheel(190, 22) +
    bar('262,216 342,228 342,242', DARK, 7) +
    rect(112, 160, 152, 58, color, 8) +
    bar('180,160 180,44', STEEL, 9) +
    [118, 156, 194, 228].map(x => rect(x, 28, 30, 24, '#ffe9a3')).join(''),
  pickup: color =>
    wheel(122, 26) +
    wheel(290, 26) +
    shape('70,214 70,166 176,166 200,118 272,118 296,164 344,174 348,214', color) +
    shape('200,164 214,128 240,128 240,164', GLASS) +
    shape('248,164 248,128 266,128 284,164', GLASS) +
    rect(74, 158, 100, 8, DARK),
  'service-truck': color =>
    wheel(104, 28) +
    wheel(300, 28) +
    rect(56, 204, 300, 14, DARK) +
    shape('248,204 248,110 306,110 330,160 356,168 356,204', color) +
    shape('266,156 266,122 300,122 318,156', GLASS) +
    rect(56, 134, 182, 70, '#f4f6f7') +
    [62, 122, 182].map(x => rect(x, 142, 50, 54, STEEL)).join('') +
    bar('70,134 70,92 176,66', color, 10),
  trailer: color =>
    wheel(158, 20) +
    wheel(204, 20) +
    rect(66, 192, 238, 16, color) +
    bar('304,200 370,212 370,242', DARK, 8) +
    bar('68,192 40,242', STEEL, 8),
  bucket: color =>
    shape('96,120 292,120 316,176 276,240 132,240 112,200', color) +
    [140, 178, 216, 254].map(x => shape(`${x - 10},238 ${x + 14},238 ${x + 4},262`, DARK)).join('') +
    rect(150, 96, 92, 26, DARK),
  compactor: color =>
    shape('96,222 302,222 326,204 322,240 78,240 74,204', DARK) +
    rect(138, 158, 122, 58, color, 10) +
    rect(160, 132, 66, 30, STEEL, 8) +
    bar('142,190 96,92 60,92', DARK, 8),
} satisfies Record<string, (color: string) => string>

export type Machine = keyof typeof MACHINES

/** Returns the file name of a photo. It contains the machine and its color, so that `drawPicture` can draw it. */
export const photoOf = (machine: Machine, color: string) => `${machine}-${color}.svg`

/** The pictures that the app shows for assets without a photo. */
const PLACEHOLDERS: Record<string, string> = {
  'vehicleplaceholder.png': 'pickup-9aa5ae.svg',
  'equipmentplaceholder.png': 'excavator-9aa5ae.svg',
}

/** Draws the picture with this file name. For an unknown name, it shows only a landscape. */
export function drawPicture(name: string) {
  const filename = PLACEHOLDERS[name] ?? name
  const [, machine = '', color = ''] = filename.match(/^([a-z-]+)-([0-9a-f]{6})\./) ?? []
  const draw = MACHINES[machine as Machine] ?? (() => '')
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 300" width="800" height="600">
    <rect width="400" height="300" fill="#dbe9f1"/>
    <circle cx="330" cy="52" r="22" fill="#fff3c9"/>
    <path d="M0 190 L70 150 L150 182 L240 138 L330 180 L400 156 V300 H0 Z" fill="#c3d4c4"/>
    <rect y="240" width="400" height="60" fill="#b7aa97"/>
    ${draw(`#${color}`)}
  </svg>`
}
