import {isValidVin} from './isValidVin'

/** A recogniser takes a 1 for a letter, and a 0 for another. No VIN has these letters. */
const toVinCharacters = (text: string) =>
  text
    .replace(/l/g, '1')
    .replace(/[^a-z\d]/gi, '')
    .toUpperCase()
    .replace(/I/g, '1')
    .replace(/[OQ]/g, '0')

/** The first VIN among the pieces of text in a picture. It may be broken into lines, or be one line among others. */
export const getVINFromTexts = (texts: string[]) =>
  texts
    .flatMap(text => [text, ...text.split('\n')])
    .map(toVinCharacters)
    .find(isValidVin)

/** Some makers put an I, for "import", before the number. */
const AFTER_IMPORT_SIGN = /^I(?=.{17}$)/

export const getVINFromBarcodes = (values: string[]) =>
  values.map(value => value.replace(AFTER_IMPORT_SIGN, '')).find(isValidVin)
