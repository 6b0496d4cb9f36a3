import {queryClient} from '@/api/cache/queryClient'
import {dispatch, getState, NO_ANSWER, startFakeServer} from '@/api/thunks/fakeServer'

import {loadMeters} from './loadForCompletion'

jest.mock('@/platform/logError')

// Otherwise the form opens without the hours, and the work order is closed without them.
it('loads the meter readings again if the first answer got lost', async () => {
  let asked = 0
  const lostOnce = () =>
    (++asked === 1 ? [NO_ANSWER] : [200, [{asset_id: 7, hours: 12}]]) as [number, unknown]
  startFakeServer({'post /users/5/assets/statuses': lostOnce})
  await dispatch(loadMeters({asset_id: 7}, queryClient))
  expect(getState().assetStatuses.byAssetId[7]).toMatchObject({hours: 12})
  queryClient.clear()
})
