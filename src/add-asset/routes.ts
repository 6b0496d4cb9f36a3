import type {NativeStackScreenProps} from '@react-navigation/native-stack'

export type AddAssetRoutes = {
  AssetType: undefined
  AssetName: undefined
  Review: undefined
  AssetDetails: undefined
  AdditionalDetails: undefined
  Scanner: undefined
  AssetAdded: {assetId: number}
}

export type AddAssetScreenProps<Route extends keyof AddAssetRoutes> = NativeStackScreenProps<
  AddAssetRoutes,
  Route
>
