import {fetchBranches} from './branches'
import {dispatch, getState, NO_ANSWER, shownToast, startFakeServer} from './fakeServer'

jest.mock('@/platform/logError')

const north = {id: 3, branch_id: 3, name: 'North'}

it.each([
  [200, [north], {3: north}, undefined],
  [200, '<html>Please sign in</html>', {}, undefined],
  [500, {message: 'KeyError'}, {}, undefined],
  [NO_ANSWER, undefined, {}, 'error: There was an error fetching company branches.'],
])('loads branches, then hides the loading overlay (%i %j)', async (status, content, branches, toast) => {
  startFakeServer({'get /companies//branches': [status, content]})
  const loading = dispatch(fetchBranches())
  expect(getState().loading.fetchesInProgress).toEqual({fetchBranches: true})
  await loading
  expect(getState().loading.fetchesInProgress).toEqual({})
  expect(getState().branches.branches).toEqual(branches)
  expect(shownToast()).toBe(toast)
})
