import {isValidVin} from './isValidVin'

/** A recogniser takes a 1 for a letter, and a 0 for another. No VIN has these letters. */
const toVinCharacters = (text: string) =>
  text
    .replace(/l/g, '1')
    .replace(/[^a-z\d]/gi, '')
    .toUpperCase()
    .replace(/I/g, '1')
    .replace(/[OQ]/g, '0')

/** "VIN:", "V.I.N." or "VIN NO.", once it is in a VIN's characters. No maker's numbers begin like that. */
const LABEL = /^V1N(N0|NUMBER)?/

/** Plates often say more in the same line: "VIN: 1M8GDM9AXKP042788 TYPE: TRUCK". */
const LABELLED_WORD = /\bV\W?[I1l]\W?N\b.*?\b[a-z\d]{17}\b/gi

/**
 * The first VIN among the pieces of text in a picture. It may be broken into lines, be one line among others, or have its
 * label before it.
 */
export const getVINFromTexts = (texts: string[]) =>
  texts
    .flatMap(text => [text, ...text.split('\n'), ...(text.match(LABELLED_WORD) ?? [])])
    .map(text => toVinCharacters(text).replace(LABEL, ''))
    .find(isValidVin)

/** Some makers put an I, for "import", before the number. */
const AFTER_IMPORT_SIGN = /^I(?=.{17}$)/

export const getVINFromBarcodes = (values: string[]) =>
  values.map(value => value.replace(AFTER_IMPORT_SIGN, '')).find(isValidVin)
