const open = (size: string, color: string) =>
  `<svg xmlns="http://www.w3.org/2000/svg" ${size} fill="${color}" font-family="Roboto, sans-serif" font-weight="700">`

/** The logo of each brand: its mark, with the name beside or below it. Use only ASCII, because `btoa` encodes it. */
export const BRAND_LOGOS = {
  fallback:
    open('width="312" height="82"', '#F6911E') +
    '<path d="M41 5a36 36 0 1 0 20 66l10 8 8-9-9-8A36 36 0 0 0 41 5zm0 14a22 22 0 1 1 0 44 22 22 0 0 1 0-44z"/>' +
    '<text x="92" y="57" font-size="46">Quorbel</text></svg>',
  brantwell:
    open('viewBox="0 0 400 216"', '#00579B') +
    '<path d="M150 20h100l30 50-80 70-80-70zm22 18-14 28 42 38 42-38-14-28z"/>' +
    '<text x="200" y="196" font-size="48" text-anchor="middle">Brantwell</text></svg>',
  olvara:
    open('viewBox="0 0 400 150"', '#0066CC') +
    '<path d="M75 20a55 55 0 1 0 .1 0zm0 24a31 31 0 1 1-.1 0z"/>' +
    '<text x="150" y="95" font-size="62">Olvara</text></svg>',
  mardeck:
    open('viewBox="0 0 302 136"', '#009B34') +
    '<path d="M101 84V14h18l32 36 32-36h18v70h-20V44l-30 33-30-33v40z"/>' +
    '<text x="151" y="124" font-size="32" text-anchor="middle">Mardeck</text></svg>',
  pennoway:
    open('viewBox="0 0 1000 605.72"', '#E91D2D') +
    '<path d="M380 60h150a110 110 0 0 1 0 220h-70v110h-80zm80 70v80h60a40 40 0 0 0 0-80z"/>' +
    '<text x="500" y="540" font-size="130" text-anchor="middle">Pennoway</text></svg>',
  dustrel:
    open('viewBox="0 0 410.16 278.64"', '#32459C') +
    '<path d="M145 30h55a75 75 0 0 1 0 150h-55zm32 32v86h23a43 43 0 0 0 0-86z"/>' +
    '<text x="205" y="250" font-size="58" text-anchor="middle">Dustrel</text></svg>',
}
