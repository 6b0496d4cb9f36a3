/* eslint-disable @typescript-eslint/no-require-imports -- each screen is loaded when its route is first opened */
import type {ParamListBase} from '@react-navigation/native'
import type {ComponentType} from 'react'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import type {TimeTrackingPreferences} from '@/api-types/time'
import type {defaultLDFeatureFlags} from '@/flags/LaunchDarklyProvider'
import type {RentalRoutes} from '@/rentals/routes'
import type {WorkOrderDetailsRoutes} from '@/work-orders/details/routes'

// Features name their own routes and parameters; code that knows none of them may go to any route by name.
declare global {
  namespace ReactNavigation {
    // eslint-disable-next-line @typescript-eslint/no-empty-object-type
    interface RootParamList extends ParamListBase {}
  }
}

/** What decides whether a tile is shown. All of it may still be unknown. */
export type Circumstances = {
  flags?: typeof defaultLDFeatureFlags
  timeTracking?: TimeTrackingPreferences
}

export type Feature = {
  /** The name of its route. */
  route: string
  /** Loads its screen when the route is first opened: start-up must not wait for it. */
  load: () => ComponentType<any>
  /** "drawer": a stack or screen of the drawer and of the menu. "root": lies above either of them. */
  place: 'drawer' | 'root'
  title?: string
  /** The screen of its own stack at which it opens. Without one, it is a single screen and gets a header. */
  screen?: string
  /** Its tile on the dashboard. */
  tile?: {sendTouch?: () => void; isShown?: (circumstances: Circumstances) => boolean}
  /** Its row in the menu, by place; or several rows under its title, each with the screen or stack that it opens. */
  menuPlace?: number
  menuRows?: Record<string, string>
  /**
   * The screens of its stack that a notification may open, each with the ids that it needs. They open above all others,
   * so that such a stack is one of the root too.
   */
  notifiedScreens?: Record<string, string[]>
  /** What a notification may tell these screens besides: texts that they show or search for, and use for nothing else. */
  notifiedTexts?: string[]
}

/** Some screens of a stack, each with the names of ids among its parameters. */
type ScreensWithIds<Routes> = {[Screen in keyof Routes]?: (keyof Routes[Screen])[]}

const {dashboard} = AnalyticsEventCatalog.events

/**
 * The areas of the app. Navigators, drawer, dashboard and menu are drawn from this table, so that a feature is one
 * entry here. Drawer and dashboard keep its order.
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
      // Whoever is on the clock by work order begins and stops it there.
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
