import type {FastifyInstance} from 'fastify'

import {decodeVin} from '../seed/vehicles'

const CLEAN = {codes: '0', text: '0 - VIN decoded clean. Check Digit (9th position) is correct'}
const UNKNOWN = {
  codes: '7,11',
  text: '7 - Manufacturer is not registered for sale or importation in the U.S.; 11 - Incorrect Model Year',
}

/** Simulates the public service that decodes vehicle identification numbers. It needs no token. */
export function vehicleDecoder(app: FastifyInstance) {
  app.get<{Params: {vin: string}}>('/api/vehicles/decodevin/:vin', ({params: {vin}}) => {
    const vehicle = decodeVin(vin)
    const {codes, text} = vehicle ? CLEAN : UNKNOWN
    const results: [VariableId: number, Variable: string, Value?: string][] = [
      [143, 'Error Code', codes],
      [191, 'Error Text', text],
      [156, 'Additional Error Text', vehicle ? undefined : ''],
      [26, 'Make', vehicle?.make],
      [27, 'Manufacturer Name'],
      [28, 'Model', vehicle?.model],
      [29, 'Model Year', vehicle?.year],
      [34, 'Series', ''],
    ]
    return {
      Count: results.length,
      Message: 'Results returned successfully',
      SearchCriteria: `VIN:${vin}`,
      Results: results.map(([VariableId, Variable, Value = null]) => ({VariableId, Variable, Value})),
    }
  })
}
