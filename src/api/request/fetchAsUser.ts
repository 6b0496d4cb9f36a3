import {SessionRefusedError} from '@/identity/errors'
import {getCustomClaim, tryDecodeToken} from '@/identity/tokenClaims'
import {getFreshToken} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'
import {giveUpOnSilence, LONGEST_SILENCE_MS} from '@/platform/giveUpOnSilence'
import {isPage} from '@/platform/isPage'
import {uncached} from '@/platform/uncached'

import {UserChangedError} from './sameUser'

type Request = RequestInit & {
  headers: Record<string, string>
  /** For work behind the screens: when its user has left, it comes to its end in their name. */
  isInBackground?: boolean
}

/** The answer of a guest network that nobody has signed in to yet. The server has heard nothing. */
export class NetworkPageError extends Error {
  name = 'NetworkPageError'
  message = 'This network answered with a page of its own. It may want you to sign in.'
}

// On a phone nobody can see how much has arrived of a list or of a file. On a bad line ten thousand assets take a while.
const LONGEST_TRANSFER_MS = 180_000

/**
 * `fetch` for every request to the REST API, and the one place that looks after its token.
 *
 * `userToken` is the token of the signed-in user, as the caller knew it. Tokens live for minutes, so the request takes
 * one that is valid now. If the server refuses that one, the request is sent once more with a new one. A request with any
 * other authorization is sent as it is.
 *
 * If another user signs in meanwhile, the request fails, or its promise never settles: the next user must not see the
 * answer. Work in the background comes to its end all the same.
 *
 * Resolves when the whole answer is here, rejects when none came.
 */
export async function fetchAsUser(url: string, request: Request, userToken: string | undefined) {
  const {isInBackground} = request
  const name = Object.keys(request.headers).find(header => header.toLowerCase() === 'authorization')
  // The service that signs uploads wants some tokens bare.
  const scheme = ['Bearer ', ''].find(start => name && request.headers[name] === start + userToken)
  if (!name || scheme === undefined || !KernelAuthentication.isUserAuthenticated())
    return fetchWhole(url, request)

  const userId = KernelAuthentication.getUserId()
  try {
    const withToken = (token: string) => ({...request, headers: {...request.headers, [name]: scheme + token}})
    return await fetchWithToken(url, withToken, userToken ?? '', isInBackground)
  } finally {
    // Else it would get into the caches and messages of the next user.
    if (!isInBackground && KernelAuthentication.getUserId() !== userId) await new Promise(() => {})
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
    // The server's own words would hide what the user can do about it.
    return new Response(JSON.stringify({message: failure.advice}), {status: 401})
  }
}

/**
 * Without a new token the request goes out with the old one, which may do. Once that was refused, the renewal's own
 * failure says what is wrong: a provider that is busy has refused nobody, and the next try may go well.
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
  // Work in the background reads an address or a record, and somebody may wait for it. All lists are read in the open.
  const isList = !isInBackground && /^get$/i.test(request.method ?? 'get')
  const [{ok, status, statusText, headers}, text] = await giveUpOnSilence(
    isFile ? LONGEST_TRANSFER_MS : LONGEST_SILENCE_MS,
    async (signal, onSignOfLife) => {
      // Many an address is the same for everybody: an answer that was kept would be that of the last user.
      const answer = await fetch(url, uncached({...request, signal}))
      onSignOfLife(isList ? LONGEST_TRANSFER_MS : LONGEST_SILENCE_MS)
      return [answer, await answer.text()] as const
    },
    cancelled,
  )
  if (ok && isPage(text)) throw new NetworkPageError()
  return new Response(text || null, {status, statusText, headers})
}
