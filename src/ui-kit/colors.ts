import {COLORS} from './tokens'

const base = {
  blue: '#0197F6',
  orange: '#f47d2a',
  red: '#dd1a22',
  lightGray: '#FAFAFA',
  lighterGray: '#ededef',
  gray: '#e2e2e2',
  mediumGray: '#7c7c82',
  darkGray: '#c4c8cb',
  charcoal: '#86939e',
  darkCharcoal: '#8d8e8e',
  green: '#7cc95d',
  white: '#fff',
  black: '#000',
  slate: '#43484d',
} as const

const brand = {
  cvBlue50: '#e3f2fd',
  cvBlue100: '#badffc',
  cvBlue200: '#8ecbfa',
  cvBlue300: '#60b7f8',
  cvBlue400: '#39a7f7',
  cvBlue600: '#008ae8',
  cvBlue700: '#0078d5',
  cvBlue800: '#0067c3',
  cvBlue900: '#0049a5',
  cvGray100: '#e5e6eb',
  cvGray200: '#d8dae1',
  cvGray300: '#caced6',
  cvGray400: '#bdc1cc',
  cvGray500: '#b0b5c2',
  cvGray600: '#8c919d',
  cvGray700: '#686c77',
  cvGray800: '#454951',
  feedbackCvBlue50: '#e3f5fc',
  feedbackCvBlue100: '#b9e4f7',
  feedbackCvBlue200: '#8ed2f1',
  feedbackCvBlue300: '#6bc1ea',
  feedbackCvBlue400: '#58b4e5',
  feedbackCvBlue500: '#4ea7e0',
  feedbackCvBlue900: '#2d5688',
  feedbackCvGreen50: '#e7f8e5',
  feedbackCvGreen100: '#c5ecbf',
  feedbackCvGreen200: '#9de095',
  feedbackCvGreen300: '#71d467',
  feedbackCvGreen400: '#49ca40',
  feedbackCvGreen500: '#00bf00',
  feedbackCvGreen900: '#006d00',
  feedbackCvRed50: '#ffe8e7',
  feedbackCvRed100: '#ffc9b9',
  feedbackCvRed200: '#ffa68d',
  feedbackCvRed300: '#ff7f5e',
  feedbackCvRed400: '#ff5e3a',
  feedbackCvRed500: '#f11900',
  feedbackCvRed900: '#da0000',
  feedbackCvYellow50: '#fefde5',
  feedbackCvYellow100: '#fcf9bf',
  feedbackCvYellow200: '#faf493',
  feedbackCvYellow300: '#f8f066',
  feedbackCvYellow400: '#f6eb3e',
  feedbackCvYellow500: '#f6e900',
  feedbackCvYellow900: '#f4d800',
  gray5: '#f7f7f7',
  gray20: '#e5e5ea',
  gray90: '#16161f',
  primaryCvGray50: '#f2f3f5',
  primaryCvBlue500: '#019af9',
  primaryCvGray900: '#23252a',
  primaryBlue: '#007aff',
  secondaryCvAmber: '#ff4a00',
  secondaryCvBlue: '#253ccd',
  secondaryCvDarkGreen: '#44ff00',
  secondaryCvLightGreen: '#8eff00',
  secondaryCvLime: '#d7ff00',
  secondaryCvMagenta: '#f700ff',
  secondaryCvOrange: '#ff9300',
  secondaryCvPink: '#ff00af',
  secondaryCvPurple: '#a000ff',
  secondaryCvRed: '#ff002e',
  secondaryCvYellow: '#ffdd00',
} as const

const semantic = {
  border: base.gray,
  defaultButton: '#9E9E9E',
  defaultGeofence: '#7E4CEB',
  defaultIcon: base.darkCharcoal,
  dravickGreen: '#84EF96',
  inputPlaceHolder: '#8E8E93',
  link: '#1e90ff',
  mapActions: 'rgba(255, 255, 255, 0.9)',
  mapStroke: '#6d777f',
  negative: base.red,
  positive: base.green,
  primary: base.blue,
  primaryBackground: base.white,
  searchBar: '#f3f3f3',
  searchFontIcon: base.charcoal,
  secondaryBackground: base.lightGray,
  sectionHeader: 'rgb(230, 230, 228)',
  selectedListItem: '#f7f9fa',
  subtitle: base.darkCharcoal,
  text: base.black,
  title: base.black,
  transparentBackground: 'rgba(52, 52, 52, 0.5)',
  warning: base.orange,
} as const

/** The kit's palette. It is the same in the light and the dark theme. */
export const colors = {...COLORS, ...base, ...brand, ...semantic} as const

export const borders = {radius: 4, smallRadius: 3, largeRadius: 10, width: 1} as const

export const shadowContainer = {
  borderColor: colors.border,
  borderRadius: borders.radius,
  borderWidth: 1,
  shadowColor: colors.black,
  shadowOffset: {height: 4, width: 0},
  shadowOpacity: 0.15,
  shadowRadius: 4,
} as const

export const textStyles = {
  bold: {fontWeight: '700'},
  italic: {fontStyle: 'italic'},
  underline: {textDecorationLine: 'underline'},
} as const

/** Reads "#abc", "abc", "#aabbcc" and "aabbcc". Any other text counts as black. */
export function hexToRgbObject(hex: string) {
  const six = hex.replace(/^#?([\da-f])([\da-f])([\da-f])$/i, '$1$1$2$2$3$3')
  const channels = /^#?([\da-f]{2})([\da-f]{2})([\da-f]{2})$/i.exec(six)
  const [r, g, b] = channels ? channels.slice(1).map(pair => parseInt(pair, 16)) : [0, 0, 0]
  return {r, g, b}
}

export function hexToRgba(hex: string, opacity = 1) {
  const {r, g, b} = hexToRgbObject(hex)
  return `rgba( ${r}, ${g}, ${b}, ${opacity} )`
}
