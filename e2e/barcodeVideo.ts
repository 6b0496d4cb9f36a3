import {writeFileSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'

import {findChromium} from '../scripts/chromium'

const [WIDTH, HEIGHT] = [1280, 720]
const [DARK, BRIGHT, GREY] = [25, 245, 200]
const [NARROW, WIDE, BAR_HEIGHT, MARGIN] = [3, 6, 160, 40]

/** The characters of the barcode "Code 39". Each has five bars and four spaces, and 1 means wide. */
const SIGNS: Record<string, string> = {
  ...{0: '000110100', 1: '100100001', 2: '001100001', 3: '101100000', 4: '000110001', 5: '100110000'},
  ...{6: '001110000', 7: '000100101', 8: '100100100', 9: '001100100', A: '100001001', B: '001001001'},
  ...{C: '101001000', D: '000011001', E: '100011000', F: '001011000', G: '000001101', H: '100001100'},
  ...{J: '000011100', K: '100000011', L: '001000011', M: '101000010', N: '000010011', P: '001010010'},
  ...{R: '100000110', S: '001000110', T: '000010110', U: '110000001', V: '011000001', W: '111000000'},
  ...{X: '010010001', Y: '110010000', Z: '011010000', '*': '010010100'},
}

const widthOf = (isWide: string) => (isWide === '1' ? WIDE : NARROW)

/** Returns one line of pixels for a character. */
const drawSign = (sign: string) => [
  ...[...SIGNS[sign]].flatMap((isWide, index) =>
    Array<number>(widthOf(isWide)).fill(index % 2 === 0 ? DARK : BRIGHT),
  ),
  ...Array<number>(NARROW).fill(BRIGHT),
]

/** Returns launch options for a browser whose camera shows a label with this barcode. */
export function lookAtBarcode(text: string) {
  const code = [...`*${text}*`].flatMap(drawSign)
  const [left, top] = [(WIDTH - code.length) >> 1, (HEIGHT - BAR_HEIGHT) >> 1]
  const brightness = Buffer.alloc(WIDTH * HEIGHT, GREY)
  for (let y = top - MARGIN; y < top + BAR_HEIGHT + MARGIN; y++) {
    const isOnCode = y >= top && y < top + BAR_HEIGHT
    for (let x = -MARGIN; x < code.length + MARGIN; x++)
      brightness[y * WIDTH + left + x] = (isOnCode && code[x]) || BRIGHT
  }
  const colour = Buffer.alloc((WIDTH * HEIGHT) / 2, 128)
  const header = `YUV4MPEG2 W${WIDTH} H${HEIGHT} F10:1 Ip A1:1 C420mpeg2\n`
  const file = join(tmpdir(), `ambrel-barcode-${text}.y4m`)
  writeFileSync(file, Buffer.concat([Buffer.from(`${header}FRAME\n`), brightness, colour]))
  return {
    executablePath: findChromium(),
    args: [
      '--use-fake-device-for-media-stream',
      '--use-fake-ui-for-media-stream',
      `--use-file-for-fake-video-capture=${file}`,
    ],
  }
}
