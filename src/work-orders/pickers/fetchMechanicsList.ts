import {fetchAndValidate, getHeaders} from '@/api/request/fetchAndValidate'
import {required} from '@/api/request/send'
import {setLoadingByKey} from '@/api/thunks/runRequest'
import type {UserRecord} from '@/api-types/people'
import {logError} from '@/platform/logError'
import type {AppThunk} from '@/store/thunks'
import {displayToast} from '@/store/toast'
import {setMechanicsList} from '@/store/workOrders'

const FIELDS = '{ id user_id first_name last_name email_address company_id }'

const showBusy = setLoadingByKey('fetchMechanicsList')

/**
 * Loads the users who can be assigned: those of the signed-in user's company. It shows a failure to the user itself.
 */
export const fetchMechanicsList = (): AppThunk<Promise<void>> => async (dispatch, getState) => {
  const {auth} = getState()
  const companyId = auth.user.company_id
  if (!companyId) throw new Error('No Valid Company Id')

  dispatch(showBusy(true))
  try {
    const headers = {...getHeaders(auth), 'X-Fields': FIELDS}
    const users = await fetchAndValidate<UserRecord[]>(`/companies/${companyId}/users`, auth, {headers})
    dispatch(setMechanicsList(required(users)))
  } catch (error) {
    logError('fetchMechanicsList', {error})
    dispatch(displayToast('There was a problem fetching users', 'error'))
  }
  dispatch(showBusy(false))
}
