import {buildSchema} from 'graphql'

export const inventorySchema = buildSchema(`
  type Query {
    userAuthorizations: UserAuthorization
    partsOnWorkOrder(workOrderId: Int!, transactionStatuses: [TransactionStatus!]): [PartOnWorkOrder!]
    storeParts(
      branchIds: [Int!]
      storeIds: [Int!]
      aboveThreshold: Boolean
      belowThreshold: Boolean
      partCategoryIds: [Int!]
      providerIds: [Int!]
      partDescription: String
      partIds: [Int!]
      partNumbers: [String!]
      search: String
    ): [StorePart!]
    fullPartSearch(partNumbers: [String!], search: String): FullPartSearch
    providers(providerIds: [Int!], names: [String!], size: Int, offset: Int): [Provider!]
    stores(
      storeIds: [Int!]
      onlyParent: Boolean
      offset: Int
      size: Int
      permissions: [Permission!]
    ): [StoreInterface!]
  }
  type Mutation {
    createTransaction(
      customId: String
      fromId: Int
      memo: String
      toId: Int
      transactionItems: [InputTransactionItem!]
      transactionStatus: TransactionStatus
      transactionType: TransactionType
    ): Transaction
    providerToWorkOrder(
      customId: String
      memo: String
      providerId: Int!
      storeId: Int!
      transactionItems: [InputTransactionItem!]!
      workOrderId: Int!
    ): ProviderToWorkOrder
  }

  type UserAuthorization { permissions: [UserPermission!], groups: [Group!] }
  type UserPermission { id: ID!, name: String!, objectId: Int, friendlyName: String }
  type Group { id: ID!, name: String! }
  enum Permission {
    CAN_VIEW_INVENTORY
    CAN_REQUEST_PARTS_ON_WORK_ORDER_BY_STORE_ID
    CAN_PURCHASE_PARTS_FOR_WORK_ORDER_BY_STORE_ID
  }

  type PartType { id: Int!, description: String }
  type Provider { id: Int!, name: String! }
  type Part { id: Int!, partType: PartType, provider: Provider, partNumber: String }
  type PartOnWorkOrder { part: Part, quantity: Int, costPerItem: Float }
  type FullPartSearch { companyOwned: [Part!], masterList: [Part!] }

  interface StoreInterface { id: Int!, name: String, parent: StoreInterface }
  type Branch implements StoreInterface {
    id: Int!
    name: String
    parent: StoreInterface
    branchId: Int
    companyId: Int
  }
  type NamedStore implements StoreInterface { id: Int!, name: String, parent: StoreInterface, companyId: Int }
  type Store implements StoreInterface { id: Int!, name: String, parent: StoreInterface }

  type StorePart {
    id: Int!
    part: Part
    cost: Float
    location: String
    max: Int
    threshold: Int
    total: Int
    availableQuantity: Int
    reservedQuantity(targetId: Int!, targetType: ReservationTargetType!): Int
    children: [StorePartChild!]
  }
  type StorePartChild { store: StoreInterface, quantity: Int }
  enum ReservationTargetType { WORK_ORDER INVOICE }

  union TransactionEntity = Provider | Branch | NamedStore
  type Transaction {
    id: Int!
    fromId: Int
    toId: Int
    from: TransactionEntity
    to: TransactionEntity
    dateCompleted: String
    dateCancelled: String
    createdBy: String
    modifiedBy: String
    memo: String
    customId: String
    transactionStatus: TransactionStatus
    transactionType: TransactionType
    transactionItems: [TransactionItem!]
  }
  type TransactionItem {
    id: Int!
    quantityOrdered: Int
    quantityReceived: Int
    costPerItem: Float
    itemStatus: ItemStatus
    part: Part
  }
  type ProviderToWorkOrder { purchaseOrder: Transaction, workOrder: Transaction }
  input InputTransactionItem { costPerItem: Float, quantity: Int!, partId: Int! }
  enum TransactionStatus { CANCELLED PENDING SUBMITTED PROCESSING COMPLETED SPLIT }
  enum TransactionType { STORE_TO_WORK_ORDER PROVIDER_TO_STORE }
  enum ItemStatus { RECEIVED DAMAGED WRONG ORDERED BACK_ORDERED }
`)
