import type {NativeStackScreenProps} from '@react-navigation/native-stack'

import type {InventoryScreensParamList} from '@/inventory/routes'

import type {InspectionCompleteParams} from '../completion/InspectionComplete'

/** Notifications pass ids as texts. */
type Id = number | string

export type WorkOrderDetailsRoutes = InventoryScreensParamList & {
  WorkOrderDetailsRedesign: {workOrderId: Id}
  InspectionComplete: InspectionCompleteParams
  WorkOrderKnowledgeBase: {make?: string; model?: string; workOrderId: Id}
  WorkOrderDetailsAssetMap: {assetId: Id}
  WorkOrderEditDescription: {workOrderId: Id}
  SimilarIssues: {similarIssuesLabel?: string; workOrderId: Id}
}

export type DetailsScreenProps<Route extends keyof WorkOrderDetailsRoutes> = NativeStackScreenProps<
  WorkOrderDetailsRoutes,
  Route
>

/** Lets the cards of a work order open other screens. */
export type DetailsNavigation = DetailsScreenProps<'WorkOrderDetailsRedesign'>['navigation']
