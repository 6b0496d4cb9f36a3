import {pxToDp} from './deviceShape'
import {FONT_WEIGHTS, SPACING, TYPE_STYLES} from './tokens'

export const spacing = {
  spacingBase: pxToDp(SPACING.$spacing_base),
  spacing2: pxToDp(SPACING.$spacing_2),
  spacing3: pxToDp(SPACING.$spacing_3),
  spacing4: pxToDp(SPACING.$spacing_4),
  spacing6: pxToDp(SPACING.$spacing_6),
  spacing8: pxToDp(SPACING.$spacing_8),
  spacing10: pxToDp(SPACING.$spacing_10),
  spacing12: pxToDp(SPACING.$spacing_12),
  spacing16: pxToDp(SPACING.$spacing_16),
}

const textOf = (style: (typeof TYPE_STYLES)[keyof typeof TYPE_STYLES]) => ({
  fontSize: pxToDp(style.font_size),
  lineHeight: pxToDp(style.line_height),
  letterSpacing: pxToDp(style.letter_spacing),
})

/** Text styles that can be combined: a size with one or more modifiers, such as `bold`. */
export const typography = {
  textXS: textOf(TYPE_STYLES.$text_xs),
  textS: textOf(TYPE_STYLES.$text_s),
  textM: textOf(TYPE_STYLES.$text_m),
  textL: textOf(TYPE_STYLES.$text_l),
  textXL: textOf(TYPE_STYLES.$text_xl),
  textXXL: textOf(TYPE_STYLES.$text_xxl),
  bold: {fontWeight: `${FONT_WEIGHTS.$text_font_weight_bold}`},
  semiBold: {fontWeight: `${FONT_WEIGHTS.$text_font_weight_semi_bold}`},
  regular: {fontWeight: `${FONT_WEIGHTS.$text_font_weight_regular}`},
  italic: {fontStyle: 'italic'},
  underline: {textDecorationLine: 'underline'},
} as const
