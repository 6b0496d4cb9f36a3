import {SessionRefusedError} from '@/identity/errors'
import {getCustomClaim, tryDecodeToken} from '@/identity/tokenClaims'
import {cancelWork} from '@/kernel/cancelWork'
import {getFreshToken} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {isHtmlPage} from '@/platform/isHtmlPage'
import {uncached} from '@/platform/uncached'
import {IdleTimeoutError, withIdleTimeout, IDLE_TIMEOUT_MS} from '@/platform/withIdleTimeout'

import {UserChangedError} from './sameUser'

type Request = RequestInit & {
  headers: Record<string, string>
  /** For work in the background, such as uploads. If its user signs out, the request goes on in this user's name. */
  isInBackground?: boolean
}

/** A guest network has answered with its own page, because nobody has signed in there. The server got no request. */
export class NetworkPageError extends Error {
  name = 'NetworkPageError'
  message = 'This network answered with a page of its own. It may want you to sign in.'
}

// On a phone, the app can't see how much of a list or a file has arrived. On a bad connection, a list of ten thousand
// assets takes a while.
const LONGEST_TRANSFER_MS = 180_000

/**
 * Sends a request with a valid token. Every request to the REST API goes through this function.
 *
 * `userToken` is the token that the caller has put into the request. Tokens are valid for a few minutes only, so the
 * request is sent with a fresh one. If the server refuses the fresh token, the request is sent once more with a new
 * one. A request without `userToken` in its authorization is sent as it is.
 *
 * If the user signs out meanwhile, the request fails, or the work that awaits it is cancelled. Requests in the
 * background go on.
 *
 * Resolves after the whole answer has arrived, whatever its status. Rejects if no answer came.
 */
export async function fetchAsUser(url: string, request: Request, userToken: string | undefined) {
  const {isInBackground} = request
  const name = Object.keys(request.headers).find(header => header.toLowerCase() === 'authorization')
  // The service that signs uploads wants some tokens without "Bearer".
  const scheme = ['Bearer ', ''].find(start => name && request.headers[name] === start + userToken)
  if (!name || scheme === undefined || !KernelAuthentication.isUserAuthenticated())
    return fetchWhole(url, request)

  const userId = KernelAuthentication.getUserId()
  try {
    const withToken = (token: string) => ({...request, headers: {...request.headers, [name]: scheme + token}})
    return await fetchWithToken(url, withToken, userToken ?? '', isInBackground)
  } finally {
    if (!isInBackground && KernelAuthentication.getUserId() !== userId) await cancelWork()
  }
}

async function fetchWithToken(
  url: string,
  withToken: (token: string) => Request,
  userToken: string,
  isInBackground = false,
) {
  const send = (token: string) => fetchWhole(url, withToken(token))

  const token = await renew(userToken).catch(failure => {
    if (isInBackground) return userToken
    throw failure
  })
  const response = await send(token)
  if (response.status !== 401) return response
  try {
    const nextToken = await renew(token, token)
    return nextToken === token ? response : await send(nextToken)
  } catch (failure) {
    if (!(failure instanceof SessionRefusedError)) throw failure
    // This text tells the user what to do. The server's own text doesn't.
    return new Response(JSON.stringify({message: failure.advice}), {status: 401})
  }
}

/**
 * Returns a new token. If none comes, returns the old one, which may still be valid. But if the server has already
 * refused the old token, it rejects with the reason why no new one came: the identity provider may only be busy, and
 * the next try may succeed.
 */
async function renew(token: string, refusedToken?: string) {
  const next = await getFreshToken(refusedToken).catch(failure => {
    if (refusedToken) throw failure
    return token
  })
  if (next !== token && ownerOf(next) !== ownerOf(token)) throw new UserChangedError()
  return next
}

function ownerOf(token: string) {
  try {
    return getCustomClaim(tryDecodeToken('accessToken', token), 'cv_user_id')
  } catch {
    return undefined
  }
}

async function fetchWhole(url: string, {signal: cancelled, isInBackground, ...request}: Request) {
  const isFile = request.body instanceof FormData
  // Only lists get the longer time. Requests in the background never load a list, only an address or a record, and
  // somebody may wait for it.
  const isList = !isInBackground && /^get$/i.test(request.method ?? 'get')
  const [{ok, status, statusText, headers}, text] = await withIdleTimeout(
    isFile ? LONGEST_TRANSFER_MS : IDLE_TIMEOUT_MS,
    async (signal, onSignOfLife) => {
      // Many addresses are the same for all users: a cache could answer with what the last user has loaded.
      const answer = await fetch(url, uncached({...request, signal})).catch(error => {
        // Android gives up a silent connection shortly before the app does.
        throw /timeout|timed out/i.test(error.message) ? new IdleTimeoutError() : error
      })
      onSignOfLife(isList ? LONGEST_TRANSFER_MS : IDLE_TIMEOUT_MS)
      return [answer, await answer.text()] as const
    },
    cancelled,
  )
  if (ok && isHtmlPage(text)) throw new NetworkPageError()
  return new Response(text || null, {status, statusText, headers})
}
