/** @jest-environment node */
import type {TypedDocumentNode} from '@apollo/client'
import {graphql, print, subscribe} from 'graphql'

import {
  AssetLocationUpdatesDocument,
  FetchHoverCardAssetDocument,
  FetchMapAssetsDocument,
  FetchMapAssetsFacetDocument,
} from '@/assets/fleet/documents'
import type {FacetIdentifier, SKFiltersSet} from '@/assets/fleet/records'

import {Platform} from '../platform'
import {moveMachines} from '../traffic'
import {fleet} from './fleet'

const [MECHANIC, SITE_SUPERVISOR] = [101, 201]

const platform = new Platform()
beforeEach(() => platform.reset())

const rootsOf = (userId: number) => fleet.roots(platform, platform.data.users.get(userId)!)

async function ask<Data, Variables>(
  document: TypedDocumentNode<Data, Variables>,
  variableValues: Variables & Record<string, unknown>,
  userId = MECHANIC,
) {
  const rootValue = rootsOf(userId).query
  const {data, errors} = await graphql({
    schema: fleet.schema,
    source: print(document),
    variableValues,
    rootValue,
  })
  expect(errors).toBeUndefined()
  return data as Data
}

const entriesOf = async (identifier: FacetIdentifier, filters: SKFiltersSet[]) => {
  const {facet} = (await ask(FetchMapAssetsFacetDocument, {identifier, query: 'lift', filters})).assets!
  return (facet && 'entries' in facet && facet.entries) || []
}

it('shows for each filter value how many assets it finds', async () => {
  const tulsa = {identifier: 'BRANCHES', value: '1'}
  const off = {identifier: 'COMPUTED_STATUS', value: 'OFF'}
  const entries = await entriesOf('COMPUTED_STATUS', [tulsa, off])
  expect(entries.filter(({isSelected}) => isSelected)).toMatchObject([{id: 'OFF'}])
  expect(entries.filter(({count}) => count > 0).length).toBeGreaterThan(2)

  const totalWith = async (...filters: SKFiltersSet[]) =>
    (await ask(FetchMapAssetsDocument, {query: 'lift', filters})).assets!.summary!.total
  for (const {id, count} of entries)
    expect([id, await totalWith(tulsa, {...off, value: id})]).toEqual([id, count])
  const running = entries.find(({id}) => id === 'RUNNING')!
  const both = entries.find(({id}) => id === 'OFF')!.count + running.count
  expect(await totalWith(tulsa, off, {...off, value: 'RUNNING'})).toBe(both)
})

it('sends live locations only to users who may see the machine', async () => {
  const live = (await subscribe({
    schema: fleet.schema,
    document: AssetLocationUpdatesDocument,
    rootValue: rootsOf(SITE_SUPERVISOR).subscription,
  })) as AsyncGenerator<{data: object}>
  const [others, own] = [11_001, 41_001]
  expect((await ask(FetchHoverCardAssetDocument, {id: String(others)}, SITE_SUPERVISOR)).asset).toBeNull()

  const first = live.next()
  platform.report(others, {location: {latitude: 36, longitude: -96}})
  platform.report(own, {location: {latitude: 41, longitude: -74}})
  expect((await first).value.data).toEqual({assetLocation: {assetId: String(own), lat: 41, lng: -74}})
})

it('moves a vehicle in a circle with one stop', () => {
  const [assetId, status] = [...platform.data.statuses].find(([, {speed}]) => speed)!
  const start = {...status.location!}
  const stops = Array.from({length: 19}, () => {
    moveMachines(platform)
    return platform.data.statuses.get(assetId)!.speed === 0
  })
  expect(stops.filter(Boolean)).toHaveLength(1)
  expect(status.location!.latitude).toBeCloseTo(start.latitude, 6)
  expect(status.location!.longitude).toBeCloseTo(start.longitude, 6)
})
