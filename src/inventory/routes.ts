import type {NativeStackScreenProps} from '@react-navigation/native-stack'

import type {Part, Store, StorePart} from './service/records'

/** Notifications pass ids as texts. */
type Id = number | string

export type InventoryScreensParamList = {
  WorkOrderTransactionView: {
    workOrderId: Id
    /** The part that the user has chosen on another screen. Each choice is a new object. */
    chosen?: {part: StorePart | Part}
  }
  WorkOrderTransactionAddPart: {
    workOrderId: Id
    selectedStore: Store
    /** The parts that are already in the request. They can't be chosen again. */
    idsOfCurrentTransactionItems: number[]
  }
  WorkOrderTransactionAddProviderPart: {workOrderId: Id; idsOfCurrentTransactionItems: number[]}
  WorkOrderPartList: {workOrderId: Id; workOrderTitle?: string}
}

export type InventoryScreenProps<Route extends keyof InventoryScreensParamList> = NativeStackScreenProps<
  InventoryScreensParamList,
  Route
>
