import {isRefusal} from './ApiError'

/**
 * Ways to make a change only once, although answers get lost on a bad connection and users then press again.
 *
 * | If | take |
 * |---|---|
 * | only the answer may get lost | `sendOrFind` |
 * | a refusal may also mean that it has already happened, as with a deletion | `sendIdempotent` |
 * | the next press would add a second record | `sendOnce`, one for each form |
 * | the user may also correct the input before that press | `addOrChange`, one for each form |
 */

type Change<Result, Args extends unknown[] = []> = {
  send: () => Promise<Result>
  /** Looks on the server for what the request has created or changed. Resolves with undefined if it isn't there. */
  find: (...args: Args) => Promise<Result | undefined>
}

/** Sends a change. If no answer comes, the change may have happened nevertheless: then `find` looks for its result. */
export async function sendOrFind<Result>({send, find}: Change<Result>): Promise<Result> {
  try {
    return await send()
  } catch (error) {
    if (isRefusal(error)) throw error
    const result = await find()
    if (!result) throw error
    return result
  }
}

/**
 * Sends an idempotent change: one that does no harm if it is sent twice, such as a deletion or the end of a rental. After
 * any failure, even a refusal, `find` tells whether the change has happened: an earlier try may have reached the server,
 * or a colleague was faster.
 */
export async function sendIdempotent<Result>({send, find}: Change<Result>): Promise<Result> {
  try {
    return await send()
  } catch (error) {
    const result = await find().catch(() => undefined)
    if (!result) throw error
    return result
  }
}

type Steps<Request, Result> = Change<Result, [Request]> & {
  /** Runs right before the request is sent. Rejects if the request must not be sent. */
  check?: () => Promise<unknown>
}

type Outcome<Result> = {
  result: Result
  /** An earlier try had succeeded, with other input. What the user has entered since then is not saved. */
  isOutdated?: boolean
}

/**
 * Makes a function for one form. It adds or changes something once, however often the user presses the button. If a try
 * got no answer, the next try first looks whether the earlier one had succeeded.
 *
 *     const [add] = useState(() => sendOnce<NewEntry, Entry>())
 *     const {result} = await add(entry, {send: () => postEntry(entry), find: earlier => findSameEntry(earlier)})
 */
export function sendOnce<Request, Result>() {
  let unanswered: Request | undefined

  return async (request: Request, {check, send, find}: Steps<Request, Result>): Promise<Outcome<Result>> => {
    const earlier = unanswered && (await find(unanswered))
    if (earlier) {
      const isOutdated = JSON.stringify(unanswered) !== JSON.stringify(request)
      unanswered = undefined
      return {result: earlier, isOutdated}
    }
    await check?.()
    const result = await sendOrFind({
      send,
      find() {
        unanswered = request
        return find(request)
      },
    })
    unanswered = undefined // Earlier tries don't matter any more.
    return {result}
  }
}

type Addition<Request, Result> = Steps<Request, Result> & {
  /** Runs if an earlier try had added something after all. Changes it to what the user has entered now. */
  change: (added: Result) => Promise<unknown>
}

/**
 * Like `sendOnce`, for a form whose input may change between two tries. If the first try had added something after all,
 * the next one changes it.
 */
export function addOrChange<Request, Result>() {
  const add = sendOnce<Request, Result>()
  let added: Result | undefined

  return async (request: Request, {change, ...steps}: Addition<Request, Result>) => {
    if (!added) {
      const {result, isOutdated} = await add(request, steps)
      if (!isOutdated) return result
      added = result
    }
    await change(added)
    return added
  }
}
