import type {NativeStackScreenProps} from '@react-navigation/native-stack'

import type {Part, Store, StorePart} from './service/records'

/** Ids come as text from notifications. */
type Id = number | string

export type InventoryScreensParamList = {
  WorkOrderTransactionView: {
    workOrderId: Id
    /** What a chooser hands over on the way back: a new object for each choice. */
    chosen?: {part: StorePart | Part}
  }
  WorkOrderTransactionAddPart: {
    workOrderId: Id
    selectedStore: Store
    /** What needs no second line. */
    idsOfCurrentTransactionItems: number[]
  }
  WorkOrderTransactionAddProviderPart: {workOrderId: Id; idsOfCurrentTransactionItems: number[]}
  WorkOrderPartList: {workOrderId: Id; workOrderTitle?: string}
}

export type InventoryScreenProps<Route extends keyof InventoryScreensParamList> = NativeStackScreenProps<
  InventoryScreensParamList,
  Route
>
