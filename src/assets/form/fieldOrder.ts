import type {AssetField} from './assetForm'

type Circumstances = {isVehicle: boolean; canEditPrices: boolean}

const NEXT: {[Field in AssetField]?: AssetField | ((given: Circumstances) => AssetField)} = {
  assetBranch: 'assetName',
  assetName: 'assetDescription',
  assetDescription: 'assetYear',
  assetYear: ({canEditPrices}) => (canEditPrices ? 'assetPurchaseDate' : 'assetHours'),
  assetPurchaseDate: 'assetPurchasePrice',
  assetPurchasePrice: 'assetHours',
  assetHours: ({isVehicle}) => (isVehicle ? 'assetOdometer' : 'assetSerial'),
  assetSerial: 'assetTracker',
  assetOdometer: 'assetDriverName',
  assetDotNumber: 'assetDriverName',
  assetDriverName: 'assetTracker',
  assetTracker: 'assetPlacedInServiceDate',
  assetPlacedInServiceDate: 'assetGroup',
}

/** Returns the field that opens after this one is filled, in the form for a new asset. Undefined after the last one. */
export function getNextField(field: AssetField, given: Circumstances) {
  const next = NEXT[field]
  return typeof next === 'function' ? next(given) : next
}
