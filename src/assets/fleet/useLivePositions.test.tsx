import {ApolloClient, ApolloLink, InMemoryCache, Observable} from '@apollo/client'
import {ApolloProvider} from '@apollo/client/react'
import {act, renderHook, waitFor} from '@testing-library/react-native'

import {exampleHit, examplePoint} from './examples'
import {useMapAsset} from './searches'
import {useLivePositions} from './useLivePositions'

jest.useFakeTimers()
Object.assign(globalThis, {navigator: {userAgent: ''}}) // Jest has no navigator, but the Apollo client reads it.

it('moves assets on live reports, and reloads the status only of assets on the screen', async () => {
  const asked: string[] = []
  let report = (_assetId: string, _lat: number) => {}
  const link = new ApolloLink(
    ({operationName, variables: {id}}) =>
      new Observable(observer => {
        if (operationName === 'AssetLocationUpdates') {
          report = (assetId, lat) => observer.next({data: {assetLocation: {assetId, lat, lng: -96}}})
          return
        }
        asked.push(`${operationName} ${id}`)
        const label = asked.length > 1 ? 'Driving' : 'Idling'
        const statusIndicator = {__typename: 'StatusIndicator', color: 'primary', label}
        observer.next({data: {asset: exampleHit(id, {statusIndicator})}})
        observer.complete()
      }),
  )
  const client = new ApolloClient({link, cache: new InMemoryCache()})
  const answer = [examplePoint(1), examplePoint(2), examplePoint(3)]
  const {result} = renderHook(
    () => ({live: useLivePositions(answer), card: useMapAsset({variables: {id: 2}})}),
    {wrapper: ({children}) => <ApolloProvider client={client}>{children}</ApolloProvider>},
  )
  const status = () => result.current.card.data?.asset?.statusIndicator?.label
  await waitFor(() => expect(status()).toBe('Idling'))
  expect(result.current.live).toBe(answer)

  const reports = {2: [36], 3: [36, 37], 77: [37], 1: [0]}
  for (const [assetId, latitudes] of Object.entries(reports)) latitudes.forEach(lat => report(assetId, lat))
  await act(() => jest.advanceTimersByTimeAsync(3000))
  expect(status()).toBe('Driving')
  expect(result.current.live.map(({geometry}) => geometry.coordinates[1])).toEqual([35, 36, 37])
  expect(result.current.live[0]).toBe(answer[0])
  expect(asked).toEqual(['FetchHoverCardAsset 2', 'FetchHoverCardAsset 2'])
})
