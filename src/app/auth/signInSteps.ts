import {fetchAsUser} from '@/api/request/fetchAsUser'
import type {AuthUser} from '@/api-types/people'
import {BuildConfig} from '@/config/BuildConfig'
import {NoAnswerError} from '@/identity'
import {authResetPassword, authSetJWT, authSetToken, authSetUser, authSetUserId} from '@/store/auth'
import type {AppDispatch} from '@/store/hooks'
import {LocaleSettings} from '@/utils/LocaleSettings'

/** Throws a NoAnswerError for a request without a useful answer. It means that the session is still good. */
export function noAnswer(error: unknown): never {
  throw new NoAnswerError(error)
}

/** Loads the record of the user who has signed in. If the server refuses, rejects with its response. */
export async function fetchUserByToken(accessToken: string, userId: number): Promise<AuthUser> {
  const headers = {Authorization: `Bearer ${accessToken}`}
  const response = await fetchAsUser(`${BuildConfig.apiUrl}/user`, {headers}, undefined).catch(noAnswer)
  const {ok, status} = response
  const useless = (answer: string | number) =>
    noAnswer(Object.assign(new Error(`The user endpoint answered ${answer}`), {status}))
  if (status >= 500 || status === 429) useless(status)
  if (!ok) throw response
  const user: AuthUser = await response.json().catch(noAnswer)
  // A cache between the app and the server may have answered with the record of the last user.
  if (user.user_id !== userId) useless('with somebody else')
  return user
}

export function seti18n({company, timezone}: AuthUser) {
  // Settings that this company leaves open must not keep the values of the last user's company.
  LocaleSettings.reset()
  LocaleSettings.set({
    locale: company.i18n_locale,
    unit: company.i18n_unit,
    temperature: company.i18n_temperature,
    timezone: timezone || company.timezone,
  })
}

export function setReduxAuthenticationData(
  dispatch: AppDispatch,
  {accessToken, user}: {accessToken: string; user: AuthUser},
) {
  dispatch(authResetPassword(false))
  dispatch(authSetToken(accessToken))
  dispatch(authSetJWT(accessToken))
  dispatch(authSetUser(user))
  dispatch(authSetUserId(user.user_id))
  seti18n(user)
}
