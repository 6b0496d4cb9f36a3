import AsyncStorage from '@react-native-async-storage/async-storage'
import type {Action} from 'redux'

import {mockOpenUserAssignment, mockWorkOrderWithAsset as workOrder} from '@/api-types/examples'

import {setAssets as setLoadedAssets} from './apiAssets'
import {setAssets} from './assets'
import {updateAssetStatuses} from './assetStatuses'
import {authSetUserId} from './auth'
import {createAppStore} from './createAppStore'
import type {EntityTables, FlatWorkOrder} from './entities'
import type {AppThunk, StoreState} from './hooks'
import {keypadCodesFetchStart, keypadCodesFetchSuccess} from './keypadCodes'
import {loadingSetIsVisible, toggleIsFetchingByKey} from './loading'
import {setRentals} from './rentals'
import {resetAppState, rootReducer} from './rootReducer'
import {putTaskEntry, type TaskEntry} from './taskEntries'
import {setTimecards} from './timecards'
import {displayToast} from './toast'
import {
  addNote,
  removeAssignment,
  removeNote,
  setAssignments,
  setStatusCounts,
  setWorkOrder,
  setWorkOrders,
} from './workOrders'

/** Returns the store after these actions. The actions are frozen: a reducer that changes a record in place fails. */
const after = (...actions: Action<string>[]) =>
  actions.reduce<StoreState | undefined>(
    (state, action) => rootReducer(state, deepFreeze(action)),
    undefined,
  )!

function deepFreeze<Value>(value: Value): Value {
  if (typeof value === 'object' && value !== null) Object.values(Object.freeze(value)).forEach(deepFreeze)
  return value
}

/** Makes a record with only the fields that a test needs. */
const some = <Record>(fields: object) => fields as Record
const tables = (entities: object) => ({entities: entities as EntityTables, result: []})

const assets = (rows: object) => setAssets({assets: rows} as EntityTables)
const status = (asset_id: number | undefined, fields: object) => some<any>({asset_id, ...fields})
const row = some<FlatWorkOrder>({id: 5, description: 'Leak', notes: [1], user_assignments: [610]})
const loaded = setWorkOrder({entities: {workOrders: {5: row}}, result: 5}, {...workOrder, id: 5})
const note = some<any>({id: 2, note: 'Ordered'})
const card = (date: string, trip_count: number) => some<any>({date, trip_count})
const code = some<any>({keypad_code_assignment_id: 1})

it.each<[string, Action<string>[], object]>([
  [
    'merges nested records, accepts null, keeps missing fields and replaces lists',
    [
      assets({1: {make: {id: 1, name: 'A'}, vin: 'V', year: 1999, asset_tags: [1, 2, 3]}}),
      assets({1: {make: {name: 'B'}, vin: null, asset_tags: [2]}}),
    ],
    {'assets.assets': {1: {make: {id: 1, name: 'B'}, vin: null, year: 1999, asset_tags: [2]}}},
  ],
  [
    'replaces a nested record completely if its id has changed',
    [
      assets({
        1: {
          tracker: {tracker_id: 5, tracker_type: {name: 'MCX'}},
          make: {equipment_make_id: null, name: null},
        },
      }),
      assets({1: {tracker: {tracker_id: 6, device_serial: 'S6'}, make: {equipment_make_id: 2}}}),
    ],
    {'assets.assets': {1: {tracker: {tracker_id: 6, device_serial: 'S6'}, make: {equipment_make_id: 2}}}},
  ],
  [
    'lists assets in the order in which they were first loaded',
    [assets({9: {}, 4: {}}), assets({2: {}, 9: {}})],
    {'assets.assetsById': [4, 9, 2]},
  ],
  [
    'stores assets of the batch loader separately',
    [assets({1: {year: 1}}), setLoadedAssets([some<any>({asset_id: 1, year: 2})])],
    {'assets.assets': {1: {year: 1}}, 'api.assets.byAssetId.1.year': 2},
  ],
  [
    'merges a newer asset status into the earlier one',
    [
      updateAssetStatuses([status(1, {speed: 3, hours: 7}), status(1, {speed: 4})]),
      updateAssetStatuses([status(1, {speed: 0})]),
    ],
    {'assetStatuses.byAssetId': {1: status(1, {speed: 0, hours: 7})}},
  ],
  [
    'keeps the details of a work order when a list of work orders is loaded',
    [loaded, setWorkOrders(tables({workOrders: {5: {id: 5, description: 'Burst'}}}))],
    {'workOrders.workOrders.5': {...row, description: 'Burst'}, 'workOrders.byId.5.notes': []},
  ],
  [
    'adds empty lists to a work order if they are missing in the answer',
    [setWorkOrder({entities: {}, result: 5}, some({id: 5, tags: [{id: 1}]}))],
    {'workOrders.byId.5.tags': [{id: 1}], 'workOrders.byId.5.work_order_task_list_items': []},
  ],
  [
    'sorts assignments by id',
    [setAssignments(tables({workOrderAssignments: {40: {id: 40}, 7: {id: 7}, 12: {id: 12}}}))],
    {'workOrders.workOrderAssignmentIds': [7, 12, 40]},
  ],
  [
    'removes the count of a status that is missing in the new counts',
    [setStatusCounts(tables({workOrderStatusCounts: {1: {}}})), setStatusCounts(tables({}))],
    {'workOrders.workOrderStatusCounts': {}},
  ],
  [
    'adds a new note at the top, and only to a loaded work order',
    [loaded, addNote(note, 5), addNote(note, 6)],
    {'workOrders.workOrders': {5: {...row, notes: [2, 1]}}, 'workOrders.notes': {2: note}},
  ],
  [
    'removes a deleted note everywhere',
    [loaded, addNote(note, 5), addNote(note, 5), removeNote(5, 2)],
    {'workOrders.workOrders.5.notes': [1], 'workOrders.notes': {}},
  ],
  [
    'removes an ended assignment',
    [
      loaded,
      removeAssignment({
        entities: {userAssignments: {610: {...mockOpenUserAssignment, work_order_id: 5}}},
        result: 610,
      }),
    ],
    {'workOrders.workOrders.5.user_assignments': [], 'workOrders.userAssignments': {}},
  ],
  [
    'replaces a reloaded rental and keeps its position',
    [
      setRentals({...tables({rentals: {1: {vendor: 'A'}, 2: {}}}), result: [2, 1]}),
      setRentals({...tables({rentals: {1: {taxable: true}}}), result: [1]}),
    ],
    {'rentals.rentals': {1: {taxable: true}, 2: {}}, 'rentals.rentalIds': [2, 1]},
  ],
  [
    'keeps only the newest time card of each day, latest day first',
    [
      setTimecards([card('2025-03-04', 1), card('2025-03-05', 1)], 1),
      setTimecards([card('2025-03-05', 8)], 1),
    ],
    {'timecards.timecards': {1: [card('2025-03-05', 8), card('2025-03-04', 1)]}},
  ],
  [
    'stores keypad codes that two screens load at the same time',
    [
      keypadCodesFetchStart(),
      keypadCodesFetchStart(),
      keypadCodesFetchSuccess({assetId: 1}, [code]),
      keypadCodesFetchSuccess({assetId: 1, rentalId: 2}, [code]),
      keypadCodesFetchSuccess({assetId: 3}, [code]),
    ],
    {
      'keypadCodes.byAssetId': {1: [code]},
      'keypadCodes.byRentalId': {2: [code]},
      'keypadCodes.status': 'idle',
    },
  ],
  [
    'keeps the type of the shown toast if the next toast has none',
    [displayToast('No', 'error'), displayToast({reason: 'full'})],
    {'toast.message': {text: '{"reason":"full"}', type: 'error'}},
  ],
  [
    'shows the loading overlay for loads, but not for a pull to refresh',
    [
      toggleIsFetchingByKey({key: 'a', isFetching: true, text: 'Loading'}),
      toggleIsFetchingByKey({key: 'b', isFetching: true}),
      toggleIsFetchingByKey({key: 'a', isFetching: true, isRefreshing: true}),
      loadingSetIsVisible(true, true),
    ],
    {loading: {fetchesInProgress: {b: true}, isVisible: false, text: ''}},
  ],
])('%s', (_, actions, expected) => {
  const state = after(...actions)
  for (const [path, value] of Object.entries(expected)) expect(state).toHaveProperty(path, value)
})

it('never stores a record without an id', () => {
  const nameless = {undefined: {name: 'Lost'}, null: {name: 'Lost'}}
  const state = after(
    setAssets({assets: nameless, branches: nameless} as any),
    setWorkOrders(tables({workOrders: nameless, tags: nameless})),
    setWorkOrder({entities: {}, result: undefined as never}, some({message: 'Not found'})),
    updateAssetStatuses([status(undefined, {speed: 1})]),
    setLoadedAssets([some({name: 'Lost'})]),
  )
  expect(JSON.stringify(state)).not.toMatch(/Lost|Not found|undefined/)
  expect(state.assets.assetsById).toEqual([])
  expect(state.assetStatuses.byAssetId).toEqual({})
})

it('keeps the same object for every record that an update does not change', () => {
  const statuses = [1, 2, 3].map(id => status(id, {speed: 0, location: {latitude: 1, longitude: id}}))
  const before = after(updateAssetStatuses(statuses))
  const fresh: typeof statuses = JSON.parse(JSON.stringify(statuses))
  fresh[1].speed = 30
  const {byAssetId} = rootReducer(before, updateAssetStatuses(fresh)).assetStatuses
  expect(byAssetId[2]).toEqual(fresh[1])
  expect(
    [byAssetId[1], byAssetId[3]].map((each, i) => each === before.assetStatuses.byAssetId[i * 2 + 1]),
  ).toEqual([true, true])
  expect(rootReducer(before, {type: 'SOMETHING / ELSE'})).toBe(before)
})

it('keeps the same objects for the unchanged parts of a reloaded work order', () => {
  const load = (...notes: string[]) =>
    setWorkOrder({entities: {}, result: 5}, some({id: 5, notes: notes.map(note => ({note}))}))
  const before = after(load('Ordered', 'Arrived'))
  const {notes} = rootReducer(before, load('Ordered', 'Fitted')).workOrders.byId[5]
  expect(notes).toEqual([{note: 'Ordered'}, {note: 'Fitted'}])
  expect(notes[0]).toBe(before.workOrders.byId[5].notes[0])
})

it('ignores data that arrives after the sign-out of its user', async () => {
  const {store} = createAppStore()
  let answer = () => {}
  const request = new Promise<void>(resolve => (answer = resolve))
  const started: string[] = []
  const next: AppThunk = () => void started.push('next')
  const load: AppThunk<Promise<void>> = async dispatch => {
    await request
    dispatch(loaded)
    await dispatch(next)
    started.push('after next')
  }

  void store.dispatch(load)
  store.dispatch(displayToast('Hello'))
  store.dispatch(resetAppState())
  answer()
  await new Promise(setImmediate)
  expect(store.getState()).toEqual(createAppStore().store.getState())
  expect(started).toEqual([])

  await store.dispatch(load)
  expect(store.getState().workOrders.byId[5]).toBeDefined()
  expect(started).toEqual(['next', 'after next'])
})

const text = (status: string) => some<TaskEntry>({patch: {text: 'Dent'}, status})
const press = (status: string) => some<TaskEntry>({patch: {completed: true}, status})

it('keeps unsent answers for their user after a sign-out', () => {
  const state = after(
    authSetUserId(5),
    putTaskEntry('3-1-text', text('refused')),
    putTaskEntry('3-2-text', text('saved')),
    putTaskEntry('1-1-completed', press('confirmed')),
    putTaskEntry('1-2-completed', press('saving')),
    resetAppState(),
    resetAppState(),
  )
  expect(state).toEqual({
    ...after(resetAppState()),
    signedOutEntries: {byUser: {5: {'3-1-text': text('refused'), '1-2-completed': press('saving')}}},
  })
})

describe('unsent answers', () => {
  const settle = () => new Promise(setImmediate)
  const startApp = async () => {
    const {store} = createAppStore()
    await settle()
    return store
  }
  const byUser = async () => (await startApp()).getState().signedOutEntries.byUser

  beforeEach(() => AsyncStorage.clear())

  it('survive a restart, separately for each user', async () => {
    const store = await startApp()
    store.dispatch(authSetUserId(5))
    store.dispatch(putTaskEntry('3-1-text', text('saving')))
    store.dispatch(resetAppState())
    store.dispatch(authSetUserId(6))
    store.dispatch(putTaskEntry('3-2-text', text('entered')))
    await settle()
    expect(await byUser()).toEqual({5: {'3-1-text': text('saving')}, 6: {'3-2-text': text('entered')}})

    store.dispatch(putTaskEntry('3-2-text', text('saved')))
    await settle()
    expect(await byUser()).toEqual({5: {'3-1-text': text('saving')}})
  })

  it('are not overwritten if the app could not read them at its start', async () => {
    await AsyncStorage.setItem('UNSENT_ENTRIES', JSON.stringify({5: {'3-1-text': text('refused')}}))
    const locked = new Error('locked')
    jest.mocked(AsyncStorage.getItem).mockRejectedValueOnce(locked).mockRejectedValueOnce(locked)
    const store = await startApp()
    store.dispatch(authSetUserId(6))
    store.dispatch(putTaskEntry('3-2-text', text('entered')))
    await settle()
    expect(Object.keys(await byUser())).toEqual(['5', '6'])
  })
})
