import {gql, type TypedDocumentNode} from '@apollo/client'

import type {PermissionName, TransactionStatus, Values} from './enumerations'
import type {
  InputTransactionItem,
  Part,
  PartOnWorkOrder,
  Provider,
  Store,
  StorePart,
  Transaction,
} from './records'

export const PartTypeSummaryFragmentFragmentDoc = gql`
  fragment PartTypeSummaryFragment on PartType {
    id
    description
    __typename
  }
`

export const PartSummaryFragmentFragmentDoc = gql`
  fragment PartSummaryFragment on Part {
    id
    partType {
      ...PartTypeSummaryFragment
    }
    provider {
      id
      name
      __typename
    }
    partNumber
    __typename
  }
  ${PartTypeSummaryFragmentFragmentDoc}
`

export const PartDetailsFragmentDoc = gql`
  fragment PartDetails on Part {
    id
    partType {
      id
      description
    }
    provider {
      id
      name
      __typename
    }
    partNumber
  }
`

export const FieldsFragmentDoc = gql`
  fragment Fields on PartOnWorkOrder {
    part {
      ...PartSummaryFragment
    }
    quantity
    costPerItem
  }
  ${PartSummaryFragmentFragmentDoc}
`

export const StoreDetailsFragmentDoc = gql`
  fragment StoreDetails on StoreInterface {
    id
    name
    ... on Branch {
      branchId
    }
    __typename
  }
`

export const DetailedTransactionEntityFieldsFragmentDoc = gql`
  fragment DetailedTransactionEntityFields on TransactionEntity {
    ... on Provider {
      id
      providerName: name
    }
    ... on Branch {
      id
      branchId
      name
      companyId
    }
    ... on NamedStore {
      id
      companyId
      name
    }
  }
`

export const DetailedTransactionItemFragmentDoc = gql`
  fragment DetailedTransactionItem on TransactionItem {
    id
    __typename
    quantityOrdered
    quantityReceived
    costPerItem
    itemStatus
    part {
      id
      __typename
      partType {
        id
        description
      }
      partNumber
      provider {
        id
        name
      }
    }
  }
`

export const DetailedTransactionFragmentDoc = gql`
  fragment DetailedTransaction on Transaction {
    id
    __typename
    fromId
    toId
    from {
      ...DetailedTransactionEntityFields
    }
    to {
      ...DetailedTransactionEntityFields
    }
    dateCompleted
    dateCancelled
    createdBy
    modifiedBy
    memo
    customId
    transactionStatus
    transactionType
    transactionItems {
      ...DetailedTransactionItem
    }
  }
  ${DetailedTransactionEntityFieldsFragmentDoc}
  ${DetailedTransactionItemFragmentDoc}
`

export const TransactionEntityFieldsFragmentDoc = gql`
  fragment TransactionEntityFields on TransactionEntity {
    ... on Provider {
      id
      providerName: name
      __typename
    }
    ... on Branch {
      id
      branchId
      name
      companyId
      __typename
    }
    ... on NamedStore {
      id
      companyId
      name
      __typename
    }
  }
`

export const TransactionItemFragmentDoc = gql`
  fragment TransactionItem on TransactionItem {
    id
    __typename
    quantityOrdered
    quantityReceived
    costPerItem
    itemStatus
    part {
      ...PartSummaryFragment
    }
  }
  ${PartSummaryFragmentFragmentDoc}
`

export const TransactionFragmentDoc = gql`
  fragment Transaction on Transaction {
    __typename
    id
    fromId
    toId
    from {
      ...TransactionEntityFields
    }
    to {
      ...TransactionEntityFields
    }
    dateCompleted
    dateCancelled
    createdBy
    modifiedBy
    memo
    customId
    transactionStatus
    transactionType
    transactionItems {
      ...TransactionItem
    }
  }
  ${TransactionEntityFieldsFragmentDoc}
  ${TransactionItemFragmentDoc}
`

export type UserAuthorizationsQuery = {
  userAuthorizations?: {
    permissions?: {id: string; name: string; objectId?: number | null; friendlyName?: string | null}[] | null
    groups?: {id: string; name: string}[] | null
  } | null
}
export const UserAuthorizationsDocument: TypedDocumentNode<UserAuthorizationsQuery> = gql`
  query UserAuthorizations {
    userAuthorizations {
      permissions {
        id
        name
        objectId
        friendlyName
      }
      groups {
        id
        name
      }
    }
  }
`

export type PartsOnWorkOrderQuery = {
  completed?: PartOnWorkOrder[] | null
  awaitingApproval?: PartOnWorkOrder[] | null
}
export const PartsOnWorkOrderDocument: TypedDocumentNode<PartsOnWorkOrderQuery, {workOrderId: number}> = gql`
  query PartsOnWorkOrder($workOrderId: Int!) {
    completed: partsOnWorkOrder(workOrderId: $workOrderId, transactionStatuses: [PROCESSING, COMPLETED]) {
      ...Fields
    }
    awaitingApproval: partsOnWorkOrder(workOrderId: $workOrderId, transactionStatuses: [SUBMITTED]) {
      ...Fields
    }
  }
  ${FieldsFragmentDoc}
`

export type StorePartInventoryVariables = {
  branchIds?: number[]
  storeIds?: number[]
  aboveThreshold?: boolean
  belowThreshold?: boolean
  partCategoryIds?: number[]
  providerIds?: number[]
  partDescription?: string
  partIds?: number[]
  partNumbers?: string[]
  search?: string
  workOrderId: number
}
export const StorePartInventoryDocument: TypedDocumentNode<
  {storeParts?: StorePart[] | null},
  StorePartInventoryVariables
> = gql`
  query StorePartInventory(
    $branchIds: [Int!]
    $storeIds: [Int!]
    $aboveThreshold: Boolean
    $belowThreshold: Boolean
    $partCategoryIds: [Int!]
    $providerIds: [Int!]
    $partDescription: String
    $partIds: [Int!]
    $partNumbers: [String!]
    $search: String
    $workOrderId: Int!
  ) {
    storeParts(
      branchIds: $branchIds
      storeIds: $storeIds
      aboveThreshold: $aboveThreshold
      belowThreshold: $belowThreshold
      partCategoryIds: $partCategoryIds
      providerIds: $providerIds
      partDescription: $partDescription
      partIds: $partIds
      partNumbers: $partNumbers
      search: $search
    ) {
      cost
      id
      location
      max
      children {
        store {
          name
        }
        quantity
      }
      part {
        ...PartSummaryFragment
      }
      availableQuantity
      reservedQuantity(targetId: $workOrderId, targetType: WORK_ORDER)
      threshold
      total
      __typename
    }
  }
  ${PartSummaryFragmentFragmentDoc}
`

type FullPartSearchQuery = {
  fullPartSearch?: {companyOwned?: Part[] | null; masterList?: Part[] | null} | null
}
export const FullPartSearchDocument: TypedDocumentNode<
  FullPartSearchQuery,
  {partNumbers?: string[]; search?: string}
> = gql`
  query FullPartSearch($partNumbers: [String!], $search: String) {
    fullPartSearch(partNumbers: $partNumbers, search: $search) {
      companyOwned {
        ...PartDetails
      }
      masterList {
        ...PartDetails
      }
    }
  }
  ${PartDetailsFragmentDoc}
`

export const ProvidersDocument: TypedDocumentNode<
  {providers?: Provider[] | null},
  {size?: number; offset?: number; providerIds?: number[]; names?: string[]}
> = gql`
  query Providers($size: Int, $offset: Int, $providerIds: [Int!], $names: [String!]) {
    providers(providerIds: $providerIds, names: $names, size: $size, offset: $offset) {
      id
      name
    }
  }
`

type StoreVariables = {
  storeIds?: number[]
  onlyParent?: boolean
  offset?: number
  size?: number
  permissions?: PermissionName[]
}
export const StoreDocument: TypedDocumentNode<{stores?: Store[] | null}, StoreVariables> = gql`
  query Store(
    $storeIds: [Int!]
    $onlyParent: Boolean
    $offset: Int
    $size: Int
    $permissions: [Permission!]
  ) {
    stores(
      storeIds: $storeIds
      onlyParent: $onlyParent
      offset: $offset
      size: $size
      permissions: $permissions
    ) {
      ...StoreDetails
      parent {
        ...StoreDetails
      }
    }
  }
  ${StoreDetailsFragmentDoc}
`

type Request = {customId?: string; memo?: string; transactionItems: InputTransactionItem[]}

export const StoreToWorkOrderDocument: TypedDocumentNode<
  {createTransaction?: Transaction | null},
  Request & {
    storeId?: number
    workOrderId: number
    transactionStatus: Values<typeof TransactionStatus>
  }
> = gql`
  mutation StoreToWorkOrder(
    $customId: String
    $memo: String
    $storeId: Int
    $transactionItems: [InputTransactionItem!]
    $transactionStatus: TransactionStatus
    $workOrderId: Int
  ) {
    createTransaction(
      customId: $customId
      fromId: $storeId
      memo: $memo
      toId: $workOrderId
      transactionItems: $transactionItems
      transactionStatus: $transactionStatus
      transactionType: STORE_TO_WORK_ORDER
    ) {
      ...DetailedTransaction
    }
  }
  ${DetailedTransactionFragmentDoc}
`

export const CreateProviderToWorkOrderDocument: TypedDocumentNode<
  {providerToWorkOrder?: {purchaseOrder?: Transaction | null; workOrder?: Transaction | null} | null},
  Request & {providerId: number; storeId: number; workOrderId: number}
> = gql`
  mutation CreateProviderToWorkOrder(
    $customId: String
    $memo: String
    $providerId: Int!
    $storeId: Int!
    $transactionItems: [InputTransactionItem!]!
    $workOrderId: Int!
  ) {
    providerToWorkOrder(
      customId: $customId
      memo: $memo
      providerId: $providerId
      storeId: $storeId
      transactionItems: $transactionItems
      workOrderId: $workOrderId
    ) {
      purchaseOrder {
        ...DetailedTransaction
      }
      workOrder {
        ...DetailedTransaction
      }
    }
  }
  ${DetailedTransactionFragmentDoc}
`
