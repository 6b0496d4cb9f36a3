import type {Action} from 'redux'

import type {ActivityFeedMessage} from '@/api-types/activityFeed'
import type {UserRecord} from '@/api-types/people'
import type {WorkOrder, WorkOrderNote} from '@/api-types/workOrders'
import {updateWorkOrdersFromEvents} from '@/store/patchWorkOrders'

import type {EntityTables, FlatWorkOrder, Flattened} from './entities'
import {slice, withChanges} from './slice'
import {mergeRows, replaceRows, withIds, withoutRow, type Table} from './tables'
import {initialTimeTracking, jobs, timeTrackingStatus, workCodes} from './timeTracking'

type RecordTables = Required<
  Pick<
    EntityTables,
    | 'images'
    | 'notes'
    | 'tags'
    | 'userAssignments'
    | 'userTimes'
    | 'workOrderAssignments'
    | 'workOrders'
    | 'workOrderStatusCounts'
  >
>

/**
 * Screens read only `byId`, `tags` and `mechanicsList`. The other tables and lists hold the same work orders in parts,
 * and nothing reads them. So to change what users see, change `byId`, as `patchStoredWorkOrder` does.
 */
type Records = RecordTables & {
  /** Work orders that were loaded one by one, as the server sent them, with all their lists. */
  byId: Table<WorkOrder>
  /** The company's users, who can be assigned to work orders. */
  mechanicsList: UserRecord[]
  similarIssuesIds: number[]
  /** The ids of the last list of assignments that was loaded. */
  workOrderAssignmentIds: number[]
}

const initialRecords: Records = {
  byId: {},
  images: {},
  mechanicsList: [],
  notes: {},
  similarIssuesIds: [],
  tags: {},
  userAssignments: {},
  userTimes: {},
  workOrderAssignmentIds: [],
  workOrderAssignments: {},
  workOrders: {},
  workOrderStatusCounts: {},
}

const records = slice(initialRecords)

export const initialState = {...initialRecords, ...initialTimeTracking}

export const workOrders = (state = initialState, action: Action<string>) =>
  withChanges(state, {
    ...records.reducer(state, action),
    jobs: jobs(state.jobs, action),
    timeTrackingStatus: timeTrackingStatus(state.timeTrackingStatus, action),
    workCodes: workCodes(state.workCodes, action),
  })

const DETAILS = ['images', 'notes', 'tags', 'userAssignments', 'userTimes'] as const
const ALL = [...DETAILS, 'workOrderAssignments', 'workOrders'] as const

function merge(state: Records, incoming: EntityTables, tables: readonly (keyof RecordTables)[]) {
  const merged = tables.map(table => [table, mergeRows<unknown>(state[table], incoming[table])])
  return Object.fromEntries(merged) as Partial<RecordTables>
}

type Tables = {entities: EntityTables}

export const SET_WORK_ORDERS = 'WORK ORDERS / SET WORK ORDERS'
export const setWorkOrders = records.on(
  SET_WORK_ORDERS,
  ({entities}: Tables) => ({data: entities}),
  (state, {data}) => merge(state, data, ALL),
)

export const SET_ASSIGNMENTS = 'WORK ORDERS / SET ASSIGNMENTS'
export const setAssignments = records.on(
  SET_ASSIGNMENTS,
  ({entities}: Tables) => ({data: entities}),
  (state, {data}) => ({
    ...merge(state, data, ALL),
    workOrderAssignmentIds: Object.keys(withIds(data.workOrderAssignments)).map(Number),
  }),
)

type OneWorkOrder = {data: Flattened<number>; originalWorkOrder: WorkOrder}

/** For lists that are missing in an answer. The server may leave them out when it answers a new work order. */
const noLists = {
  child_work_order_ids: [],
  images: [],
  notes: [],
  tags: [],
  time_tracking_entries: [],
  user_assignments: [],
  user_times: [],
  work_order_files: [],
  work_order_task_list_items: [],
} satisfies Partial<WorkOrder>

const replaceWorkOrder = (state: Records, {data, originalWorkOrder}: OneWorkOrder) => ({
  byId: replaceRows(state.byId, {[originalWorkOrder.id]: {...noLists, ...originalWorkOrder}}),
  workOrders: replaceRows(state.workOrders, data.entities.workOrders),
})

export const SET_WORK_ORDER = 'WORK ORDERS / SET WORK ORDER'
export const setWorkOrder = records.on(
  SET_WORK_ORDER,
  (data: Flattened<number>, originalWorkOrder: WorkOrder) => ({data, originalWorkOrder}),
  (state, payload) => ({
    ...merge(state, payload.data.entities, DETAILS),
    ...replaceWorkOrder(state, payload),
  }),
)

export const UPDATE_WORK_ORDER = 'WORK ORDERS / UPDATE WORK ORDER'
export const updateWorkOrder = records.on(
  UPDATE_WORK_ORDER,
  (data: Flattened<number>, originalWorkOrder: WorkOrder) => ({data, originalWorkOrder}),
  (state, payload) => ({
    ...merge(state, payload.data.entities, ['images', 'notes']),
    ...replaceWorkOrder(state, payload),
  }),
)

export const WORK_ORDERS_UPDATE_WORK_ORDERS_FROM_FEED_EVENTS =
  'WORK ORDERS / UPDATE WORK ORDERS FROM FEED EVENTS'
export const updateWorkOrdersFromFeedEvents = records.on(
  WORK_ORDERS_UPDATE_WORK_ORDERS_FROM_FEED_EVENTS,
  (events: ActivityFeedMessage[]) => ({events}),
  ({byId}, {events}) => ({byId: replaceRows(byId, updateWorkOrdersFromEvents(byId, events))}),
)

export const SET_TAGS = 'WORK ORDERS / SET TAGS'
export const setTags = records.on(
  SET_TAGS,
  ({entities}: Tables) => ({data: entities}),
  (state, {data}) => merge(state, data, ['tags']),
)

export const SET_STATUS_COUNTS = 'WORK ORDERS / SET STATUS COUNTS'
export const setStatusCounts = records.on(
  SET_STATUS_COUNTS,
  ({entities}: Tables) => ({data: entities}),
  (_, {data}) => ({workOrderStatusCounts: withIds(data.workOrderStatusCounts)}),
)

export const SET_SIMILAR_ISSUES_IDS = 'WORK ORDERS / SET SIMILAR ISSUES IDS'
export const setSimilarIssuesIds = records.on(
  SET_SIMILAR_ISSUES_IDS,
  (ids: number[]) => ({ids}),
  (_, {ids}) => ({similarIssuesIds: ids}),
)

export const WORK_ORDERS_SET_MECHANIC_LIST = 'WORK ORDERS / SET MECHANIC LIST'
export const setMechanicsList = records.on(
  WORK_ORDERS_SET_MECHANIC_LIST,
  (payload: UserRecord[]) => ({payload}),
  (_, {payload}) => ({mechanicsList: payload}),
)

type IdList = 'notes' | 'images' | 'user_times' | 'user_assignments'

/** Changes a list of ids in the row of a work order. Changes nothing if the work order isn't loaded. */
function editIds(
  workOrders: Table<FlatWorkOrder>,
  workOrderId: number | undefined,
  list: IdList,
  edit: (ids: number[]) => number[],
) {
  const row = workOrders[workOrderId ?? '']
  return row ? {...workOrders, [row.id]: {...row, [list]: edit(row[list] ?? [])}} : workOrders
}

const putFirst = (id: number) => (ids: number[]) => [id, ...ids]
const takeOut = (id: number) => (ids: number[]) => ids.filter(other => other !== id)

export const ADD_NOTE = 'WORK ORDERS / ADD NOTE'
export const addNote = records.on(
  ADD_NOTE,
  (note: WorkOrderNote, workOrderId: number) => ({note, workOrderId}),
  ({notes, workOrders}, {note, workOrderId}) => ({
    notes: mergeRows(notes, {[note.id]: note}),
    workOrders: editIds(workOrders, workOrderId, 'notes', putFirst(note.id)),
  }),
)

export const UPDATE_NOTE = 'WORK ORDERS / UPDATE NOTE'
export const updateNote = records.on(
  UPDATE_NOTE,
  (note: WorkOrderNote) => ({note}),
  ({notes}, {note}) => ({notes: mergeRows(notes, {[note.id]: note})}),
)

export const REMOVE_NOTE = 'WORK ORDERS / REMOVE NOTE'
export const removeNote = records.on(
  REMOVE_NOTE,
  (workOrderId: number, id: number) => ({workOrderId, id}),
  ({notes, workOrders}, {workOrderId, id}) => ({
    notes: withoutRow(notes, id),
    workOrders: editIds(workOrders, workOrderId, 'notes', takeOut(id)),
  }),
)

export const REMOVE_IMAGE = 'WORK ORDERS / REMOVE IMAGE'
export const removeImage = records.on(
  REMOVE_IMAGE,
  (workOrderId: number, id: number) => ({workOrderId, id}),
  ({images, workOrders}, {workOrderId, id}) => ({
    images: withoutRow(images, id),
    workOrders: editIds(workOrders, workOrderId, 'images', takeOut(id)),
  }),
)

export const ADD_USER_TIME = 'WORK ORDERS / ADD USER TIME'
export const addUserTime = records.on(
  ADD_USER_TIME,
  (data: Flattened<number>) => ({data}),
  ({userTimes, workOrders}, {data: {entities, result}}) => {
    const workOrderId = entities.userTimes?.[result]?.work_order_id
    return {
      userTimes: mergeRows(userTimes, entities.userTimes),
      workOrders: editIds(workOrders, workOrderId, 'user_times', putFirst(result)),
    }
  },
)

export const UPDATE_USER_TIME = 'WORK ORDERS / UPDATE USER TIME'
export const updateUserTime = records.on(
  UPDATE_USER_TIME,
  (data: Flattened<number>) => ({data}),
  ({userTimes}, {data: {entities}}) => ({userTimes: mergeRows(userTimes, entities.userTimes)}),
)

export const ADD_ASSIGNMENT = 'WORK ORDERS / ADD ASSIGNMENT'
export const addAssignment = records.on(
  ADD_ASSIGNMENT,
  (data: Flattened<number>) => ({data}),
  ({userAssignments, workOrders}, {data: {entities, result}}) => {
    const workOrderId = entities.userAssignments?.[result]?.work_order_id
    return {
      userAssignments: mergeRows(userAssignments, entities.userAssignments),
      workOrders: editIds(workOrders, workOrderId, 'user_assignments', putFirst(result)),
    }
  },
)

export const REMOVE_ASSIGNMENT = 'WORK ORDERS / REMOVE ASSIGNMENT'
/** Removes an assignment that has ended. The server keeps it, but screens show only the open ones. */
export const removeAssignment = records.on(
  REMOVE_ASSIGNMENT,
  (data: Flattened<number>) => ({data}),
  ({userAssignments, workOrders}, {data: {entities, result}}) => {
    const workOrderId = entities.userAssignments?.[result]?.work_order_id
    return {
      userAssignments: withoutRow(userAssignments, result),
      workOrders: editIds(workOrders, workOrderId, 'user_assignments', takeOut(result)),
    }
  },
)
