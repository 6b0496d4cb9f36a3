// The values of the inventory service, in its own order.

export type Values<Table> = Table[keyof Table]

export const TransactionStatus = {
  Cancelled: 'CANCELLED',
  Pending: 'PENDING',
  Submitted: 'SUBMITTED',
  Processing: 'PROCESSING',
  Completed: 'COMPLETED',
  Split: 'SPLIT',
} as const

export const TransactionType = {
  ProviderToStore: 'PROVIDER_TO_STORE',
  StoreToProvider: 'STORE_TO_PROVIDER',
  StoreToRetailSale: 'STORE_TO_RETAIL_SALE',
  RetailSaleToStore: 'RETAIL_SALE_TO_STORE',
  StoreToLoss: 'STORE_TO_LOSS',
  StoreToStore: 'STORE_TO_STORE',
  StoreToWorkOrder: 'STORE_TO_WORK_ORDER',
  StoreToObsolete: 'STORE_TO_OBSOLETE',
  WorkOrderToStore: 'WORK_ORDER_TO_STORE',
  StoreToRental: 'STORE_TO_RENTAL',
  RentalToStore: 'RENTAL_TO_STORE',
  StoreToRentalLoss: 'STORE_TO_RENTAL_LOSS',
  StoreToRentalRetailSale: 'STORE_TO_RENTAL_RETAIL_SALE',
  BatchAddToStore: 'BATCH_ADD_TO_STORE',
  BatchSyncToStore: 'BATCH_SYNC_TO_STORE',
  StoreToBatchSync: 'STORE_TO_BATCH_SYNC',
  AdjustToStore: 'ADJUST_TO_STORE',
  StoreToAdjust: 'STORE_TO_ADJUST',
  StoreToConversion: 'STORE_TO_CONVERSION',
  ConversionToStore: 'CONVERSION_TO_STORE',
  PurchaseOrderToStore: 'PURCHASE_ORDER_TO_STORE',
  StoreToPurchaseOrder: 'STORE_TO_PURCHASE_ORDER',
} as const

export const ItemStatus = {
  Received: 'RECEIVED',
  Damaged: 'DAMAGED',
  Wrong: 'WRONG',
  Ordered: 'ORDERED',
  BackOrdered: 'BACK_ORDERED',
} as const

export const PurchaseOrderItemStatus = {
  Received: 'RECEIVED',
  Damaged: 'DAMAGED',
  Wrong: 'WRONG',
  Ordered: 'ORDERED',
  BackOrdered: 'BACK_ORDERED',
} as const

export const PurchaseOrderStatus = {
  Cancelled: 'CANCELLED',
  Draft: 'DRAFT',
  Submitted: 'SUBMITTED',
  Approved: 'APPROVED',
  Processing: 'PROCESSING',
  Completed: 'COMPLETED',
} as const

export const ReservationTargetType = {
  WorkOrder: 'WORK_ORDER',
  Invoice: 'INVOICE',
} as const

export const InventoryType = {
  General: 'GENERAL',
  Rental: 'RENTAL',
} as const

export const ResourceType = {
  Cv: 'CV',
  Company: 'COMPANY',
  Region: 'REGION',
  Store: 'STORE',
  Branch: 'BRANCH',
} as const

export const ProductType = {
  Good: 'GOOD',
  Service: 'SERVICE',
  Class: 'CLASS',
} as const

export const ItemType = {
  NonSerialized: 'NON_SERIALIZED',
  Serialized: 'SERIALIZED',
} as const

export const ExternalApplication = {
  Shopify: 'SHOPIFY',
} as const

export const CurrencyCode = {
  Usd: 'USD',
} as const

export const BatchOperations__ErrorCode = {
  EmptyField: 'EMPTY_FIELD',
  InvalidRef: 'INVALID_REF',
  BadParameter: 'BAD_PARAMETER',
  DuplicateRef: 'DUPLICATE_REF',
  BadValue: 'BAD_VALUE',
  AlreadyExists: 'ALREADY_EXISTS',
  Duplicate: 'DUPLICATE',
} as const

export const Permission = {
  CanViewInventory: 'CAN_VIEW_INVENTORY',
  CanEditAllPermissions: 'CAN_EDIT_ALL_PERMISSIONS',
  CanBulkImport: 'CAN_BULK_IMPORT',
  CanRevertBulkImport: 'CAN_REVERT_BULK_IMPORT',
  CanInitializeCompany: 'CAN_INITIALIZE_COMPANY',
  CanAssignExternalAppId: 'CAN_ASSIGN_EXTERNAL_APP_ID',
  CanRemoveExternalAppId: 'CAN_REMOVE_EXTERNAL_APP_ID',
  CanCreateTopLevelStore: 'CAN_CREATE_TOP_LEVEL_STORE',
  CanCreateChildStoreByParentStoreId: 'CAN_CREATE_CHILD_STORE_BY_PARENT_STORE_ID',
  CanEditStoreByStoreId: 'CAN_EDIT_STORE_BY_STORE_ID',
  CanArchiveStoreByStoreId: 'CAN_ARCHIVE_STORE_BY_STORE_ID',
  CanSubmitPurchaseOrderByStoreId: 'CAN_SUBMIT_PURCHASE_ORDER_BY_STORE_ID',
  CanApprovePurchaseOrderByStoreId: 'CAN_APPROVE_PURCHASE_ORDER_BY_STORE_ID',
  CanCompletePurchaseOrderByStoreId: 'CAN_COMPLETE_PURCHASE_ORDER_BY_STORE_ID',
  CanCancelPurchaseOrderByStoreId: 'CAN_CANCEL_PURCHASE_ORDER_BY_STORE_ID',
  CanSubmitPartsReturnByStoreId: 'CAN_SUBMIT_PARTS_RETURN_BY_STORE_ID',
  CanApprovePartsReturnByStoreId: 'CAN_APPROVE_PARTS_RETURN_BY_STORE_ID',
  CanCancelPartsReturnByStoreId: 'CAN_CANCEL_PARTS_RETURN_BY_STORE_ID',
  CanSubmitPartsTransferByStoreId: 'CAN_SUBMIT_PARTS_TRANSFER_BY_STORE_ID',
  CanApprovePartsTransferByStoreId: 'CAN_APPROVE_PARTS_TRANSFER_BY_STORE_ID',
  CanCompletePartsTransferByStoreId: 'CAN_COMPLETE_PARTS_TRANSFER_BY_STORE_ID',
  CanCancelPartsTransferByStoreId: 'CAN_CANCEL_PARTS_TRANSFER_BY_STORE_ID',
  CanRequestPartsOnWorkOrderByStoreId: 'CAN_REQUEST_PARTS_ON_WORK_ORDER_BY_STORE_ID',
  CanApprovePartsOnWorkOrderByStoreId: 'CAN_APPROVE_PARTS_ON_WORK_ORDER_BY_STORE_ID',
  CanCancelPartsOnWorkOrderByStoreId: 'CAN_CANCEL_PARTS_ON_WORK_ORDER_BY_STORE_ID',
  CanPurchasePartsForWorkOrderByStoreId: 'CAN_PURCHASE_PARTS_FOR_WORK_ORDER_BY_STORE_ID',
  CanRequestPartsRemovalFromWorkOrderByStoreId: 'CAN_REQUEST_PARTS_REMOVAL_FROM_WORK_ORDER_BY_STORE_ID',
  CanApprovePartsRemovalFromWorkOrderByStoreId: 'CAN_APPROVE_PARTS_REMOVAL_FROM_WORK_ORDER_BY_STORE_ID',
  CanCancelPartsRemovalFromWorkOrderByStoreId: 'CAN_CANCEL_PARTS_REMOVAL_FROM_WORK_ORDER_BY_STORE_ID',
  CanRecordRetailSaleByStoreId: 'CAN_RECORD_RETAIL_SALE_BY_STORE_ID',
  CanCancelRetailSaleByStoreId: 'CAN_CANCEL_RETAIL_SALE_BY_STORE_ID',
  CanRecordRetailSaleReturnByStoreId: 'CAN_RECORD_RETAIL_SALE_RETURN_BY_STORE_ID',
  CanCancelRetailSaleReturnByStoreId: 'CAN_CANCEL_RETAIL_SALE_RETURN_BY_STORE_ID',
  CanRecordPartLossByStoreId: 'CAN_RECORD_PART_LOSS_BY_STORE_ID',
  CanCancelPartLossByStoreId: 'CAN_CANCEL_PART_LOSS_BY_STORE_ID',
  CanRecordPartObsoleteByStoreId: 'CAN_RECORD_PART_OBSOLETE_BY_STORE_ID',
  CanCancelPartObsoleteByStoreId: 'CAN_CANCEL_PART_OBSOLETE_BY_STORE_ID',
  CanEditStorePartsInfoByStoreId: 'CAN_EDIT_STORE_PARTS_INFO_BY_STORE_ID',
  CanSubmitPartsRentalByStoreId: 'CAN_SUBMIT_PARTS_RENTAL_BY_STORE_ID',
  CanApprovePartsRentalByStoreId: 'CAN_APPROVE_PARTS_RENTAL_BY_STORE_ID',
  CanCancelPartsRentalByStoreId: 'CAN_CANCEL_PARTS_RENTAL_BY_STORE_ID',
  CanSubmitPartsRentalReturnByStoreId: 'CAN_SUBMIT_PARTS_RENTAL_RETURN_BY_STORE_ID',
  CanApprovePartsRentalReturnByStoreId: 'CAN_APPROVE_PARTS_RENTAL_RETURN_BY_STORE_ID',
  CanCancelPartsRentalReturnByStoreId: 'CAN_CANCEL_PARTS_RENTAL_RETURN_BY_STORE_ID',
  CanConvertPartsByStoreId: 'CAN_CONVERT_PARTS_BY_STORE_ID',
  CanApproveStorePartQuantityAdjustment: 'CAN_APPROVE_STORE_PART_QUANTITY_ADJUSTMENT',
  CanCreateReservationByStoreId: 'CAN_CREATE_RESERVATION_BY_STORE_ID',
  CanCancelReservationByStoreId: 'CAN_CANCEL_RESERVATION_BY_STORE_ID',
  CanEditReceivedPurchaseOrderByBranchId: 'CAN_EDIT_RECEIVED_PURCHASE_ORDER_BY_BRANCH_ID',
  CanDeleteReceivedPurchaseOrderByBranchId: 'CAN_DELETE_RECEIVED_PURCHASE_ORDER_BY_BRANCH_ID',
  CanAdjustReceivedPurchaseOrderLineItemsByBranchId:
    'CAN_ADJUST_RECEIVED_PURCHASE_ORDER_LINE_ITEMS_BY_BRANCH_ID',
  CanCreatePart: 'CAN_CREATE_PART',
  CanEditPart: 'CAN_EDIT_PART',
  CanDeletePart: 'CAN_DELETE_PART',
  CanViewPart: 'CAN_VIEW_PART',
  CanMergeParts: 'CAN_MERGE_PARTS',
  CanCreateUnverifiedPart: 'CAN_CREATE_UNVERIFIED_PART',
  CanMarkPartGloballyVerified: 'CAN_MARK_PART_GLOBALLY_VERIFIED',
  CanCreateProvider: 'CAN_CREATE_PROVIDER',
  CanEditProvider: 'CAN_EDIT_PROVIDER',
  CanDeleteProvider: 'CAN_DELETE_PROVIDER',
  CanCreatePartNumberForProvider: 'CAN_CREATE_PART_NUMBER_FOR_PROVIDER',
  CanDeletePartNumberForProvider: 'CAN_DELETE_PART_NUMBER_FOR_PROVIDER',
  CanMergeProviders: 'CAN_MERGE_PROVIDERS',
  CanCreateUnverifiedProvider: 'CAN_CREATE_UNVERIFIED_PROVIDER',
  CanMarkProviderGloballyVerified: 'CAN_MARK_PROVIDER_GLOBALLY_VERIFIED',
  CanCreatePartCategory: 'CAN_CREATE_PART_CATEGORY',
  CanEditPartCategory: 'CAN_EDIT_PART_CATEGORY',
  CanViewDravick: 'CAN_VIEW_DRAVICK',
  CanSubmitPurchaseOrderByBranchId: 'CAN_SUBMIT_PURCHASE_ORDER_BY_BRANCH_ID',
  CanDeletePurchaseOrderByBranchId: 'CAN_DELETE_PURCHASE_ORDER_BY_BRANCH_ID',
  CanApprovePurchaseOrderByBranchId: 'CAN_APPROVE_PURCHASE_ORDER_BY_BRANCH_ID',
  CanCreatePriceList: 'CAN_CREATE_PRICE_LIST',
  CanEditPriceList: 'CAN_EDIT_PRICE_LIST',
  CanDeletePriceList: 'CAN_DELETE_PRICE_LIST',
} as const
export type PermissionName = Values<typeof Permission>
