import {graphql, print} from 'graphql'
import Supercluster from 'supercluster'

import {fleet} from '../local-platform/graphql/fleet'
import {Platform} from '../local-platform/platform'
import {readAssetPoints} from '../src/assets/fleet/assetPoints'
import {createClusterer} from '../src/assets/fleet/clusters'
import {FetchMapAssetsFacetDocument} from '../src/assets/fleet/documents'
import type {FacetAnswer} from '../src/assets/fleet/records'

const MECHANIC = 101
const PHONE_WIDTH = 390

/** The view of a phone whose map shows the middle of the country. */
function viewAt(longitude: number) {
  const center = {latitude: 38, longitude}
  return {
    activeRegion: {...center, latitudeDelta: 16, longitudeDelta: 12},
    activeBounds: {
      southWest: {latitude: 30, longitude: longitude - 6},
      northEast: {latitude: 46, longitude: longitude + 6},
    },
    activeCamera: {center, zoom: 5.5},
  }
}

function time(step: () => unknown) {
  const began = performance.now()
  step()
  return performance.now() - began
}

/**
 * Measures how long the app needs to turn the server's answer about 10,000 machines into the clusters on the map. Also
 * measures the clustering library alone, for comparison.
 */
export async function clusterFleet(runs: number) {
  const platform = new Platform()
  platform.reset({assets: 10_000})
  const {data} = await graphql({
    schema: fleet.schema,
    source: print(FetchMapAssetsFacetDocument),
    variableValues: {identifier: 'MAP_DATA'},
    rootValue: fleet.roots(platform, platform.data.users.get(MECHANIC)!).query,
  })
  const answer = data as FacetAnswer
  const points = readAssetPoints(answer)

  const times = {plain: [] as number[], whole: [] as number[], moved: [] as number[]}
  for (let run = 0; run < runs; run++) {
    times.plain.push(
      time(() =>
        new Supercluster({minZoom: 2, maxZoom: 12, extent: 512, radius: 40})
          .load(points)
          .getClusters([-104, 30, -92, 46], 4),
      ),
    )
    const gather = createClusterer()
    let drawn = points
    times.whole.push(
      time(() => {
        drawn = readAssetPoints(answer)
        gather(drawn, viewAt(-98), PHONE_WIDTH)
      }),
    )
    times.moved.push(time(() => gather(drawn, viewAt(-97), PHONE_WIDTH)))
  }
  return times
}
