import {getMakes, getModels} from '@/api/queries/catalogue'
import {NHTSA_API_URL} from '@/api/request/fetchAndValidate'
import type {EquipmentMake, EquipmentModel} from '@/api-types/assets'
import type {AssetFormValues} from '@/assets/form/assetForm'
import {logError} from '@/platform/logError'
import {withIdleTimeout} from '@/platform/withIdleTimeout'

/** The ids of the values in the answers of the public VIN service. */
enum NHTSAVariableIds {
  Make = 26,
  Model = 28,
  ModelYear = 29,
  ErrorCode = 143,
  AdditionalErrorText = 156,
  ErrorText = 191,
}

type Decoded = {Results: {VariableId: number; Value: string | null}[]}

/** What a VIN tells about a vehicle, with the vehicle's make and model in the company's catalogue. */
export type VehicleInfo = {
  vin: string
  year?: string
  modelName?: string
  make?: EquipmentMake
  model?: EquipmentModel
}

const ANSWERS_WITHIN_MS = 15_000

async function decode(vin: string) {
  const {Results} = await withIdleTimeout(ANSWERS_WITHIN_MS, async (signal): Promise<Decoded> => {
    const address = `${NHTSA_API_URL}/api/vehicles/decodevin/${vin}?format=json`
    const response = await fetch(address, {signal})
    if (!response.ok) throw new Error(`The VIN service answered with status ${response.status}.`)
    return response.json()
  })
  const read = (id: NHTSAVariableIds) => Results.find(({VariableId}) => VariableId === id)?.Value?.trim()
  if (read(NHTSAVariableIds.ErrorCode) !== '0') {
    const texts = [NHTSAVariableIds.ErrorText, NHTSAVariableIds.AdditionalErrorText].map(read)
    throw new Error(texts.join(' | '))
  }
  return {
    makeName: read(NHTSAVariableIds.Make),
    modelName: read(NHTSAVariableIds.Model),
    year: read(NHTSAVariableIds.ModelYear),
  }
}

/** Returns the row with this name. If there is none, upper and lower case are ignored. */
const findNamed = <Row extends {name: string | null}>(rows: Row[], name: string) =>
  rows.find(row => row.name === name) ?? rows.find(row => row.name?.toUpperCase() === name.toUpperCase())

async function findInCatalogue(makeName: string, modelName?: string) {
  const make = findNamed(await getMakes(makeName), makeName)
  if (!make || !modelName) return {make}
  return {make, model: findNamed(await getModels(modelName, make.equipment_make_id), modelName)}
}

/**
 * Looks up a vehicle by its VIN. Rejects if the VIN service doesn't know the VIN. `make` and `model` are missing if the
 * catalogue doesn't have them or can't be reached.
 */
export async function lookUpVehicle(vin: string): Promise<VehicleInfo> {
  const {makeName, modelName, year} = await decode(vin)
  const vehicle: VehicleInfo = {vin, year, modelName}
  if (!makeName) return vehicle
  try {
    const found = await withIdleTimeout(ANSWERS_WITHIN_MS, () => findInCatalogue(makeName, modelName))
    return {...vehicle, ...found}
  } catch (error) {
    logError('lookUpVehicle', {error})
    return vehicle
  }
}

/** Returns what a vehicle fills into the form. If the catalogue doesn't have its make, the user's choice stays. */
export function toFormChanges({vin, year, modelName, make, model}: VehicleInfo): AssetFormValues {
  const changes: AssetFormValues = {assetVin: vin}
  if (year) changes.assetYear = year
  if (make) {
    changes.assetMake = {equipment_make_id: make.equipment_make_id, name: make.name}
    changes.assetModel = model && {equipment_model_id: model.equipment_model_id, name: model.name}
    changes.assetCustomModel = model ? undefined : modelName || undefined
  }
  return changes
}
