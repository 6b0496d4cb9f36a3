/* eslint-disable @typescript-eslint/no-require-imports -- start-up doesn't wait for the code of the screens */
import type {ParamListBase} from '@react-navigation/native'
import type {ComponentType} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {TimeTrackingPreferences} from '@/api-types/time'
import type {defaultLDFeatureFlags} from '@/flags/LaunchDarklyProvider'
import type {RentalRoutes} from '@/rentals/routes'
import type {WorkOrderDetailsRoutes} from '@/work-orders/details/routes'

// Features have types for their own routes and parameters. All other code may open any route by its name.
declare global {
  namespace ReactNavigation {
    // eslint-disable-next-line @typescript-eslint/no-empty-object-type
    interface RootParamList extends ParamListBase {}
  }
}

/** The values that decide whether a tile is shown. Each is undefined until it is loaded. */
export type Circumstances = {
  flags?: typeof defaultLDFeatureFlags
  timeTracking?: TimeTrackingPreferences
}

export type Feature = {
  /** The name of the feature's route. */
  route: string
  /** Reads the code of the feature and returns its screen. Start-up doesn't wait for this code. */
  load: () => ComponentType<any>
  /** "drawer": opens inside the drawer, and inside the menu. "root": opens above both. */
  place: 'drawer' | 'root'
  title?: string
  /** The first screen of the feature's stack. Without it, the feature is a single screen and gets a header. */
  screen?: string
  /** The feature's tile on the dashboard. */
  tile?: {sendTouch?: () => void; isShown?: (circumstances: Circumstances) => boolean}
  /** The position in the menu. `menuRows` puts rows under the title: each text with the screen or stack it opens. */
  menuPlace?: number
  menuRows?: Record<string, string>
  /**
   * The screens that a notification may open, each with the ids that it needs. They open above all other screens, so
   * the root stack contains this feature too.
   */
  notifiedScreens?: Record<string, string[]>
  /** Other parameters that a notification may pass. Allow only texts that the screens show or search for. */
  notifiedTexts?: string[]
}

/** Some screens of a stack, each with the names of its parameters that are ids. */
type ScreensWithIds<Routes> = {[Screen in keyof Routes]?: (keyof Routes[Screen])[]}

const {dashboard} = AnalyticsEventCatalog.events

/**
 * All areas of the app. The navigators, the drawer, the dashboard and the menu are built from this table: to add a
 * feature, add an entry. The drawer and the dashboard show the areas in this order.
 */
export const FEATURES: Feature[] = [
  {
    route: 'AssetsStack',
    place: 'drawer',
    title: 'Assets',
    screen: 'Assets',
    tile: {sendTouch: dashboard.touchAssets},
    menuPlace: 1,
    menuRows: {'Add asset': 'AddAssetStack', 'View map': 'Assets'},
    load: () => require('@/assets/map/AssetStack').AssetStack,
  },
  {
    route: 'RentalsStack',
    place: 'drawer',
    title: 'Rentals',
    screen: 'RentalList',
    tile: {sendTouch: dashboard.touchRentals},
    menuPlace: 5,
    notifiedScreens: {RentalDetails: ['rentalId']} satisfies ScreensWithIds<RentalRoutes>,
    load: () => require('@/rentals/RentalStack').RentalStack,
  },
  {
    route: 'WorkOrdersStack',
    place: 'drawer',
    title: 'Work Orders',
    screen: 'WorkOrders',
    tile: {sendTouch: dashboard.touchWorkOrders},
    menuPlace: 2,
    load: () => require('@/work-orders/lists/WorkOrdersStack').WorkOrdersStack,
  },
  {
    route: 'InspectionsStack',
    place: 'drawer',
    title: 'Inspections',
    screen: 'Inspections',
    tile: {sendTouch: dashboard.touchInspections},
    menuPlace: 3,
    load: () => require('@/work-orders/lists/InspectionsStack').InspectionsStack,
  },
  {
    route: 'TimeCardsStack',
    place: 'drawer',
    title: 'Time Cards',
    screen: 'TimeCard',
    tile: {
      sendTouch: dashboard.touchTimeCards,
      // Users who track their time by work order start and stop it there.
      isShown: ({timeTracking}) => timeTracking?.consuming_product_type !== 'WORK_ORDERS',
    },
    menuPlace: 4,
    load: () => require('@/time-cards/TimeCardsStackWrapper').TimeCardsStackWrapper,
  },
  {
    route: 'BleGatewayStack',
    place: 'root',
    title: 'BLE Gateway',
    screen: 'BleGateway',
    tile: {sendTouch: dashboard.touchBleGateway},
    load: () => require('@/bluetooth/BleGatewayStack').BleGatewayStack,
  },
  {
    route: 'WorkOrderDetailsStack',
    place: 'root',
    notifiedScreens: {
      WorkOrderDetailsRedesign: ['workOrderId'],
      InspectionComplete: ['workOrderId'],
      SimilarIssues: ['workOrderId'],
      WorkOrderDetailsAssetMap: ['assetId'],
      WorkOrderEditDescription: ['workOrderId'],
      WorkOrderKnowledgeBase: ['workOrderId'],
      WorkOrderPartList: ['workOrderId'],
      WorkOrderTransactionView: ['workOrderId'],
    } satisfies ScreensWithIds<WorkOrderDetailsRoutes>,
    notifiedTexts: ['workOrderTitle', 'make', 'model'],
    load: () => require('@/work-orders/details/WorkOrderDetailsStack').WorkOrderDetailsStack,
  },
  {
    route: 'AssetDetailsStack',
    place: 'root',
    load: () => require('./AssetDetailsStack').AssetDetailsStack,
  },
  {
    route: 'AddAssetStack',
    place: 'root',
    load: () => require('@/add-asset/AddAssetStack').AddAssetStack,
  },
  {
    route: 'AppTabs',
    place: 'root',
    title: 'New Router',
    load: () => require('./AppTabs').AppTabs,
    tile: {isShown: ({flags}) => flags?.EnableNewRouter === true},
  },
  {
    route: 'Account',
    place: 'drawer',
    title: 'Account',
    menuPlace: 6,
    load: () => require('@/app/account/Account').Account,
  },
  {
    route: 'NotificationSettings',
    place: 'drawer',
    title: 'Notification Settings',
    menuPlace: 7,
    load: () => require('@/app/notifications/NotificationSettings').NotificationSettings,
  },
]

export const featuresIn = (place: Feature['place']) => FEATURES.filter(feature => feature.place === place)
