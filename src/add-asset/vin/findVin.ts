import {isValidVin} from './isValidVin'

/** Returns the letters and digits of a text. VINs have no I, O or Q: the camera has misread a 1 or a 0. */
const toVinCharacters = (text: string) =>
  text
    .replace(/l/g, '1')
    .replace(/[^a-z\d]/gi, '')
    .toUpperCase()
    .replace(/I/g, '1')
    .replace(/[OQ]/g, '0')

/** The label "VIN:", "V.I.N." or "VIN NO." after `toVinCharacters` has changed it. No VIN begins like that. */
const LABEL = /^V1N(N0|NUMBER)?/

/** A label and its VIN, because plates often have more in one line: "VIN: 1M8GDM9AXKP042788 TYPE: TRUCK". */
const LABELLED_WORD = /\bV\W?[I1l]\W?N\b.*?\b[a-z\d]{17}\b/gi

/**
 * Returns the first VIN in the texts of a picture. The VIN may be broken into lines, stand between other lines, or
 * follow its label.
 */
export const getVINFromTexts = (texts: string[]) =>
  texts
    .flatMap(text => [text, ...text.split('\n'), ...(text.match(LABELLED_WORD) ?? [])])
    .map(text => toVinCharacters(text).replace(LABEL, ''))
    .find(isValidVin)

/** Some makers print an I, for "import", before the VIN. */
const AFTER_IMPORT_SIGN = /^I(?=.{17}$)/

export const getVINFromBarcodes = (values: string[]) =>
  values.map(value => value.replace(AFTER_IMPORT_SIGN, '')).find(isValidVin)
