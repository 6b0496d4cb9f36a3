import {fetchBranches} from './branches'
import {dispatch, getState, NO_ANSWER, shownToast, startFakeServer} from './fakeServer'

jest.mock('@/platform/logError')

const north = {id: 3, branch_id: 3, name: 'North'}

it.each([
  [200, [north], {3: north}],
  [200, '<html>Please sign in</html>', {}],
  [500, {message: 'KeyError'}, {}],
  [NO_ANSWER, undefined, {}],
])('loads the branches, and bothers nobody with a failure (%i with %j)', async (status, content, branches) => {
  startFakeServer({'get /companies//branches': [status, content]})
  await dispatch(fetchBranches())
  expect(getState().branches.branches).toEqual(branches)
  expect(shownToast()).toBeUndefined()
})
