import type {NativeStackScreenProps} from '@react-navigation/native-stack'

import type {KeypadRoutes} from '@/assets/keypad/routes'
import type {TripRoutes} from '@/assets/trips/routes'

type OfAsset = {assetId: number}

export type AssetDetailsRoutes = TripRoutes &
  KeypadRoutes & {
    AssetDetails: OfAsset
    AssetInspections: OfAsset
    AssetWorkOrders: OfAsset
    DiagnosticCodes: OfAsset
    EditAdditionalDetails: OfAsset
    EditPrimaryDetails: OfAsset
  }

export type AssetScreenProps<Route extends keyof AssetDetailsRoutes> = NativeStackScreenProps<
  AssetDetailsRoutes,
  Route
>

/** The navigation that the sections of an asset use to open other screens. */
export type AssetDetailsNavigation = AssetScreenProps<'AssetDetails'>['navigation']
