/** "sourceApplicationId" becomes "source_application_id"; nested records keep their keys. */
export const convertCamelToSnakeCase = (record: object = {}) =>
  Object.fromEntries(
    Object.entries(record).map(([key, value]) => [
      key.replace(/\B[A-Z]/g, capital => `_${capital.toLowerCase()}`),
      value,
    ]),
  )

export const padWithZeros = (value: number | string, width = 2) => String(value).padStart(width, '0')

export const doesStringContainSearchValue = (text: string, search: string) =>
  text.toLowerCase().includes(search.toLowerCase())

export const capitalizeAllWords = (text: string) =>
  text
    .split(' ')
    .map(word => word.charAt(0).toUpperCase() + word.slice(1))
    .join(' ')
