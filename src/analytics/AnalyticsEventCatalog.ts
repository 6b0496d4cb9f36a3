import {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import {IMPROVEMENT_SURVEY_ID} from '@/config/constants'

import {heapEvent} from './heapEvent'
import {whenRelayRuns, type EventProperties} from './relay'

const sendersOf = <Sender extends string, Send>(
  targets: Record<Sender, string>,
  makeSender: (target: string) => Send,
) =>
  Object.fromEntries(
    Object.entries<string>(targets).map(([sender, target]) => [sender, makeSender(target)]),
  ) as Record<Sender, Send>

/**
 * Makes functions that send events without properties. The name of an event is "AmbrelApp", the group and the target.
 */
const plain = <Sender extends string>(group: string, targets: Record<Sender, string>) =>
  sendersOf(targets, target => () => heapEvent(`AmbrelApp - ${group} - ${target}`))

/** Makes functions that send events with properties, for example {asset_id: 7}. */
const withProperties = <Sender extends string>(group: string, targets: Record<Sender, string>) =>
  sendersOf(
    targets,
    target => (properties?: EventProperties) => heapEvent(`AmbrelApp - ${group} - ${target}`, properties),
  )

/** The events that work orders and inspections have in common. They have the same names in both sets. */
const sharedWorkOrderEvents = (area: 'Inspections' | 'Work Orders') => ({
  ...plain(`${area} - Touch`, {
    focusSearch: 'Search',
    touchAssignedToMe: 'Assigned To Me',
  }),
  ...withProperties(`${area} - Touch`, {
    applyBranchFilters: 'Apply Branch Filter',
    touchKnowledgeBase: 'Knowledge Base',
    touchShowMoreAssetDetails: 'Show More Asset Details',
    touchRentalId: 'Rental ID',
    touchCallPOC: 'Call POC',
    touchRentalDeliveryAddress: 'Rental Delivery Address',
    touchAssetLocation: 'Asset Details Location',
    touchAssetSimilarIssues: 'Asset Details Similar Issues',
    touchDetailsStartTime: 'Start Time',
    touchDetailsStopTime: 'Stop Time',
    touchAddSolution: 'Add Solution',
    touchScheduledStart: 'Scheduled Start',
    touchScheduledEnd: 'Scheduled End',
    touchDateCompleted: 'Date Completed',
    touchBillingType: 'Billing Type',
    touchUrgency: 'Urgency',
    touchSeverity: 'Severity',
    touchCompanyServiceDocumentation: 'Company Service Documentation',
    touchEditDescription: 'Edit Description',
    touchAddTags: 'Add Tags',
    touchAddUpdate: 'Add Update',
    touchCamera: 'Camera',
    touchPhotos: 'Photos',
    touchAddTaskList: 'Add Task List',
    touchShowMoreTaskLists: 'Show More Task Lists',
    touchTaskListItem: 'Task List Item',
    touchAddTime: 'Add Time',
    touchShowBreakdown: 'Show Breakdown',
    touchViewDriverPhotos: 'View Driver Photos',
  }),
})

const inspections = {
  ...sharedWorkOrderEvents('Inspections'),
  ...plain('Inspections - Touch', {
    touchAllFilter: 'All Inspections',
    touchOpenFilter: 'Open Inspections',
    touchClosedFilter: 'Closed Inspections',
    touchNew: 'New Inspection',
  }),
  ...withProperties('Inspections - Touch', {
    touchDetailsSaveStartTime: 'Inspection Save Start Time',
    touchAssign: 'Assign Inspection',
    touchShowMoreDetails: 'Show More Inspection Details',
    touchInspection: 'Inspection',
    touchSubmitInspection: 'Submit Inspection',
    touchCompleteInspection: 'Complete Inspection',
  }),
  ...withProperties('Inspections - Selected', {tieToOpenWorkOrder: 'Tie to Open Work Order'}),
}

const workOrders = {
  ...sharedWorkOrderEvents('Work Orders'),
  ...plain('Work Orders - Touch', {
    touchAllFilter: 'All Work Orders',
    touchOpenFilter: 'Open Orders',
    touchClosedFilter: 'Closed Orders',
    touchNew: 'New Order',
  }),
  ...withProperties('Work Orders - Touch', {
    touchDetailsSaveStartTime: 'Work Order Save Start Time',
    touchAssign: 'Assign Work Order',
    touchShowMoreDetails: 'Show More Work Order Details',
    touchWorkOrder: 'Work Order',
    touchSubmitWorkOrder: 'Submit Work Order',
    touchCompleteWorkOrder: 'Complete Work Order',
  }),
}

const events = {
  about: plain('About Page - Touch', {
    touchDownloadUpdate: 'Download Update',
    touchRestartApp: 'Restart App',
  }),

  addAsset: {
    ...withProperties('Add Asset - Touch Next', {
      assetTypeNextStep: 'Equipment Type',
      assetNameNextStep: 'Custom Name',
    }),
    ...withProperties('Add Asset - Select', {
      selectMake: 'Make',
      selectModel: 'Model',
      selectCustomModel: 'Custom Model',
      selectCategory: 'Category',
      selectClass: 'Class',
      selectBranch: 'Branch',
    }),
    ...withProperties('Add Asset - Touch', {createAsset: 'Create Asset'}),
    ...plain('Add Asset - Touch', {
      scanVin: 'Scan VIN',
      uploadPhoto: 'Add Photo',
      selectPhoto: 'Select Photo',
      takePhoto: 'Take Photo',
      removePhoto: 'Remove Photo',
      pressAssetTypeAddDetails: 'Asset Type Add Details',
      pressAssetDetailsAddDetails: 'Additional Details Add Details',
      saveAssetDetails: 'Asset Details Save',
      saveAdditionalDetails: 'Additional Details Save',
      viewAssetDetails: 'View Asset Details',
      addNewAsset: 'Add New Asset',
      returnToDashboard: 'Return To Dashboard',
    }),
  },

  // The first seven names are the drawer's routes. The drawer uses the route of the pressed item to find the function.
  appMenu: plain('App Menu - Touch', {
    Dashboard: 'Dashboard',
    AssetsStack: 'Assets',
    InspectionsStack: 'Inspections',
    WorkOrdersStack: 'Work Orders',
    RentalsStack: 'Rentals',
    About: 'About',
    NotificationSettings: 'Notification Settings',
    help: 'Help',
    logout: 'Logout',
    SuggestAnImprovement: 'Suggest an Improvement',
  }),

  assets: {
    ...withProperties('Assets - Touch', {
      touchUseCurrentLocationIcon: 'Use Current Location',
      touchMapTypeToggle: 'Map Type',
      touchMapPin: 'Map Pin',
      touchAssetListItem: 'Asset',
      touchListTypeToggle: 'Map List',
    }),
    ...plain('Assets - Touch', {
      touchAddAsset: 'Add Asset',
      touchZoomIn: 'Zoom In',
      touchZoomOut: 'Zoom Out',
      touchCenterCamera: 'Center Camera',
    }),
    // Reports know this event by another spelling of the app's name.
    touchFilters: () => heapEvent('Ambrelapp - Assets - Touch - Filters'),
    ...withProperties('Page - Load', {assetsScreenLoaded: 'Assets Loaded'}),
  },

  assetsCountWarning: withProperties('Assets Count Warning - Touch', {
    touchOpenFilters: 'Open Filters',
    touchContinue: 'Continue',
  }),

  assetDetails: {
    ...withProperties('Asset Details - Touch', {
      touchInspect: 'Inspect',
      touchShareAsset: 'Share Asset',
      touchTrips: 'Trips',
      touchInspections: 'Inspections',
      touchKeypadAccess: 'Keycodes',
      touchWorkOrders: 'Work Orders',
      touchRentalDetails: 'Rental Details',
      touchDiagnosticCodes: 'Diagnostic Codes',
      touchEditOdometer: 'Edit Odometer',
      touchEditHours: 'Edit Hours',
      touchSelectTracker: 'Select Tracker',
      touchGenerateEarly: 'Manual Early Service',
    }),
    ...withProperties('Asset Details - Page', {assetDetailsPageLoaded: 'Loaded'}),
  },

  assetFilters: {
    ...plain('Asset Filters - Touch', {resetFilters: 'Reset Filters'}),
    ...withProperties('Asset Filters - Touch', {applyFilters: 'Apply Filters'}),
  },

  assetPicker: {
    ...withProperties('Select Asset Modal - Touch', {
      touchAsset: 'Asset List Item',
      touchClose: 'Close Asset Search',
    }),
    ...plain('Select Asset Modal - Touch', {touchAddAsset: 'Add Asset'}),
  },

  dashboard: {
    ...plain('Dashboard - Touch', {touchFindAsset: 'Find Asset'}),
    ...plain('Dashboard Menu - Touch', {
      touchAssets: 'Assets',
      touchRentals: 'Rentals',
      touchWorkOrders: 'Work Orders',
      touchInspections: 'Inspections',
      touchTimeCards: 'Time Cards',
      touchBleGateway: 'BLE Gateway',
      touchSuggestAnImprovement: 'Suggest an Improvement',
    }),
  },

  homeButton: withProperties('Home - Touch', {touch: 'Home Button'}),

  inspections,

  rentals: {
    ...plain('Rentals - Touch', {
      touchReserved: 'Reserved',
      touchOnRent: 'On Rent',
      touchPickup: 'Pickup',
      touchHistorical: 'Historical',
    }),
    ...withProperties('Rentals - Touch', {
      touchConditionInspections: 'Condition Inspections',
      touchViewRentalAgreement: 'View Rental Agreement',
      touchOffRent: 'Off Rent',
      touchConfirmOffRent: 'Confirm Off Rent',
      touchViewKeypadCodes: 'View Keypad Codes',
      touchImagePreview: 'Image Preview',
      touchAsset: 'Asset',
      touchCancelRental: 'Cancel Rental',
      touchConfirmCancelRental: 'Confirm Cancel Rental',
      touchStartRental: 'Start Rental',
      touchEndRental: 'End Rental',
      touchCompleteInspectionStartRental: 'Complete Inspection and Start Rental',
      touchCompleteInspectionEndRental: 'Complete Inspection and End Rental',
      touchDamageNoted: 'Damage Noted',
      touchAddImage: 'Add Image',
      touchRemoveImage: 'Remove Image',
      touchExtendRental: 'Extend Rental',
      touchModifyRentalDates: 'Modify Rental Dates',
      touchStartDate: 'Start Date',
      touchEndDate: 'End Date',
    }),
  },

  workOrders,

  taskListPhotoUploads: {
    ...withProperties('Task List Photo Uploads - Load', {
      addTaskListPhotos: 'Add Photos',
      addCachedTaskListPhotos: 'Cached Photos',
    }),
    ...withProperties('Task List Photo Uploads - Touch', {
      touchClearUploads: 'Clear Uploads',
      touchRetryUploads: 'Retry Uploads',
      touchTaskUploads: 'View Task Uploads',
    }),
    ...plain('Task List Photo Uploads - Touch', {touchWorkOrderUploads: 'Work Order Uploads'}),
  },

  global: {
    press: withProperties('Global - Touch', {autolink: 'Autolink', share: 'Share'}),
    longPress: withProperties('Global - Long Press', {autolink: 'Autolink'}),
  },

  map: {
    ...withProperties('MapV2 - Load', {
      assetMapLoaded: 'Assets',
      assetListLoadNextPage: 'Asset List Next Page',
    }),
    ...withProperties('MapV2 - Touch', {
      touchFollowUserLocation: 'Follow User Location',
      touchMapTypeToggle: 'Map Type',
      touchGeofencesToggle: 'Geofences',
      touchMapPin: 'Map Pin',
      touchAssetListItem: 'Asset List Item',
      touchApplyFilters: 'Apply Filters',
    }),
    ...plain('MapV2 - Touch', {
      touchMapSearch: 'Search',
      touchCenterMap: 'Center Map',
      touchAddAsset: 'Add Asset',
      touchFilters: 'Filters',
      touchClearFilters: 'Clear Filters',
    }),
  },
}

/** The names of the pages in reports, by route. Pages without a name here are counted as "Unknown". */
const PAGE_NAMES: Record<string, string | undefined> = {
  Dashboard: 'Dashboard',
  About: 'About',
  BLEGateway: 'BLE Gateway',
  DiagnosticCodes: 'Diagnostic Codes',
  Login: 'Login',
  NotificationSettings: 'Notification Settings',
  Assets: 'Assets',
  AssetDetails: 'Asset Details',
  AssetInspections: 'Asset Inspections',
  AssetWorkOrders: 'Asset Work Orders',
  Trips: 'Asset Trips',
  TripDetails: 'Asset Trip Details',
  TripsByDay: 'Asset Trips By Day',
  KeypadAccess: 'Asset Keypad Access',
  KeypadCodeDetails: 'Keypad Code Details',
  Inspections: 'Inspections',
  TimeCard: 'Time Cards',
  TimeCardsAllPayPeriod: 'Time Cards All Pay Periods',
  TimeCardsPayPeriod: 'Time Cards Pay Period',
  TimeCardsDay: 'Time Cards Day',
  TimeCardsTime: 'Time Cards Time',
  WorkOrderDetailsRedesign: 'Work Order Details',
  WorkOrders: 'Work Orders',
  WorkOrderKnowledgeBase: 'Work Order Knowledgebase',
  WorkOrderEditDescription: 'Work Order Edit Description',
  WorkOrderDetailsAssetMap: 'Work Order Asset Map',
  SimilarIssues: 'Work Order Similar Issues',
  WorkOrderTransactionView: 'Work Order Transaction View',
  WorkOrderTransactionAddProviderPart: 'Work Order Transaction Add Provider Part',
  WorkOrderPartList: 'Work Order Part List',
  WorkOrderTransactionAddPart: 'Work Order Transaction Add Part',
  Scanner: 'Add Asset - Scanner',
  SelectAssetType: 'Add Asset - Select Asset Type',
  PrimaryDetails: 'Add Asset - Primary Details',
  BasicAssetInfo: 'Add Asset - Basic Info',
  DetailedEquipmentInfo: 'Add Asset - Equipment Info',
  DetailedVehicleInfo: 'Add Asset - Vehicle Info',
  AssetIdInfo: 'Add Asset - Asset ID Info',
  SelectBranch: 'Add Asset - Select Branch',
  AssetTrackerInfo: 'Add Asset - Assign Tracker',
  SelectAssetPhoto: 'Add Asset - Select Asset Photo',
  AddAssetSuccess: 'Add Asset - Success',
  Rentals: 'Rentals',
  RentalDetails: 'Rental Details',
}

function trackPageChange(change: {from?: string; to?: string}) {
  const {to} = change
  if (!to) return
  // The first page after a sign-in opens a moment before the relay runs.
  whenRelayRuns(() => heapEvent(`AmbrelApp - Page - Load - ${PAGE_NAMES[to] ?? 'Unknown'}`, change))
}

/** Returns the events of work orders or of inspections. Events that both have in common have the same names. */
export const getWorkOrderTypeEvents = (workOrderTypeId?: unknown) =>
  workOrderTypeId === WORK_ORDER_TYPE_ID.workOrder ? workOrders : inspections

/** All analytics events of the screens. Sending an event never throws an error. */
export const AnalyticsEventCatalog = {
  trackPageChange,
  surveyIds: {suggestAnImprovement: IMPROVEMENT_SURVEY_ID},
  events,
}
