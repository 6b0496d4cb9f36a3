import {getFreshToken} from '@/kernel/freshToken'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'

type Request = RequestInit & {headers: Record<string, string>}

// An Android phone waits for ever on a connection that went silent, and the busy overlay with it.
const GIVE_UP_AFTER_MS = 60_000

/**
 * `fetch` for every request to the REST API, and the one place that looks after its token. Tokens live for minutes,
 * so one of the signed-in user (`userToken`, as the caller knew it) is replaced by one that is valid now, and a
 * request refused because its token has just run out is sent once more. Any other authorization is the caller's own.
 */
export async function fetchAsUser(url: string, request: Request, userToken: string | undefined) {
  const name = Object.keys(request.headers).find(header => header.toLowerCase() === 'authorization')
  const isUsers = name && request.headers[name] === `Bearer ${userToken}`
  if (!isUsers || !KernelAuthentication.isUserAuthenticated()) return fetchOrGiveUp(url, request)

  const send = (token: string) =>
    fetchOrGiveUp(url, {...request, headers: {...request.headers, [name]: `Bearer ${token}`}})

  const userId = KernelAuthentication.getUserId()
  // Without a new token the request goes out with the old one: its answer says what is wrong.
  const token = await getFreshToken().catch(() => userToken ?? '')
  const response = await send(token)
  // Phones are shared: nothing goes out again in the name of the next user.
  if (response.status !== 401 || KernelAuthentication.getUserId() !== userId) return response
  const nextToken = await getFreshToken(token).catch(() => token)
  return nextToken === token ? response : send(nextToken)
}

async function fetchOrGiveUp(url: string, request: Request) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const silence = new Promise<never>((_, reject) => {
    timer = setTimeout(() => reject(new Error('The server did not answer in time.')), GIVE_UP_AFTER_MS)
  })
  try {
    return await Promise.race([fetch(url, request), silence])
  } finally {
    clearTimeout(timer)
  }
}
