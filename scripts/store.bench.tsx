// Measures how fast answers of the server reach the store and the screen.
// Run it with: npx jest --testMatch '**/store.bench.tsx'

import {act, render} from '@testing-library/react-native'
import {setFlagsFromString} from 'node:v8'
import {runInNewContext} from 'node:vm'
import {memo} from 'react'
import {Text} from 'react-native'
import {Provider} from 'react-redux'

import {normalizeAnswer} from '@/api/request/parseAnswer'
import {flatten, workOrdersSchema} from '@/api/resources/schemas'
import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import type {AssetStatusRecord} from '@/api-types/assets'
import {setAssets} from '@/store/assets'
import {updateAssetStatuses} from '@/store/assetStatuses'
import {setBranches} from '@/store/branches'
import {createAppStore} from '@/store/createAppStore'
import {useAppSelector} from '@/store/hooks'
import {setWorkOrders} from '@/store/workOrders'

import {applyFieldMask, parseFieldMask} from '../local-platform/fieldMask'
import {createData} from '../local-platform/seed/seed'

const RUNS = 15

setFlagsFromString('--expose-gc')
const collectGarbage: () => void = runInNewContext('gc')

const report = (line: string) => process.stdout.write(`${line}\n`)

/** Returns the median duration of a step in milliseconds. `prepare` creates a new input for each run. */
function measure<Input>(prepare: () => Input, step: (input: Input) => void) {
  const times = Array.from({length: RUNS}, () => {
    const input = prepare()
    collectGarbage() // otherwise it may run during the step, because of what `prepare` has left in memory
    const began = performance.now()
    step(input)
    return performance.now() - began
  })
  return times.sort((a, b) => a - b)[Math.floor(RUNS / 2)]
}

const data = createData('http://127.0.0.1', {assets: 10_000, workOrders: 2000})
const statusText = JSON.stringify([...data.statuses.values()].slice(0, 10_000))
const workOrderText = JSON.stringify(
  applyFieldMask([...data.workOrders.values()].slice(0, 2000), parseFieldMask(XFieldsMasks.workOrders.list)),
)
const parse = () => ({statuses: JSON.parse(statusText), workOrders: JSON.parse(workOrderText)})

it('puts answers into the store', () => {
  const parsing = measure(() => {}, parse)
  const storing = measure(
    () => ({...parse(), store: createAppStore().store}),
    ({statuses, workOrders, store}) => {
      store.dispatch(updateAssetStatuses(normalizeAnswer(statuses)))
      const flat = flatten(normalizeAnswer(workOrders), workOrdersSchema)
      store.dispatch(setBranches(flat.entities))
      store.dispatch(setAssets(flat.entities))
      store.dispatch(setWorkOrders(flat))
    },
  )
  report(
    `10,000 statuses and 2,000 work orders: parsing ${parsing} ms, storing ${storing} ms, ` +
      `${(storing / parsing).toFixed(1)} times as long (goal: at most 2.0)`,
  )
})

it('redraws what an update changes', () => {
  const {store} = createAppStore()
  const statuses: AssetStatusRecord[] = parse().statuses
  store.dispatch(updateAssetStatuses(statuses))

  let speed = 100
  const newStatuses = (): AssetStatusRecord[] =>
    JSON.parse(JSON.stringify(statuses.slice(0, 200))).map((status: AssetStatusRecord, index: number) =>
      index % 2 === 0 ? {...status, speed: speed++} : status,
    )
  const milliseconds = measure(newStatuses, update => store.dispatch(updateAssetStatuses(update)))

  let rowsDrawn = 0
  const Row = memo(function Row({status}: {status: AssetStatusRecord}) {
    rowsDrawn += 1
    return <Text>{status.speed}</Text>
  })
  function List() {
    const byAssetId = useAppSelector(state => state.assetStatuses.byAssetId)
    return statuses.map(({asset_id}) => <Row key={asset_id} status={byAssetId[asset_id]} />)
  }
  render(
    <Provider store={store}>
      <List />
    </Provider>,
  )
  rowsDrawn = 0
  act(() => void store.dispatch(updateAssetStatuses(newStatuses())))
  report(
    `200 of 10,000 statuses come, 100 of them new: ${milliseconds.toFixed(1)} ms, ${rowsDrawn} rows drawn`,
  )
})
