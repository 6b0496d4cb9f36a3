/** A place as the server sends it. */
export type Location = {
  street_1?: string | null
  city?: string | null
  state?: {abbreviation?: string | null} | null
  zip_code?: string | null
  nickname?: string | null
}

/** Writes an address, such as "12 Main St, Columbia, MO 65201". Takes only the first part of the street. */
export function getLocationString(location?: Location | null) {
  const {street_1, city, state, zip_code} = location ?? {}
  const street = street_1?.split(',')[0]
  return `${street ? `${street},` : ''} ${city ? `${city},` : ''} ${state?.abbreviation ?? ''} ${zip_code ?? ''}`
}

/** Returns the locations whose address or nickname contains the query. */
export function filterLocationsByName<Place extends Location>(query = '', locations: Place[] = []) {
  const wanted = query.toLowerCase()
  return locations.filter(location =>
    [getLocationString(location), location.nickname].some(text => text?.toLowerCase().includes(wanted)),
  )
}
