import {isRefusal} from './isRefusal'

type Change<Result, Args extends unknown[] = []> = {
  send: () => Promise<Result>
  /** Looks on the server for what the request has created or changed. Yields nothing if it isn't there. */
  find: (...args: Args) => Promise<Result | undefined>
}

/** Changes something. If no answer comes, the change may have happened all the same: then `find` looks for its result. */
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
 * For a change that does no harm when it is sent twice: a rental ends, a code is put on a keypad. After any failure, a
 * refusal too, `find` tells whether it has happened: an earlier try may have got through, or a colleague was faster.
 */
export async function bringAbout<Result>({send, find}: Change<Result>): Promise<Result> {
  try {
    return await send()
  } catch (error) {
    const result = await find().catch(() => undefined)
    if (!result) throw error
    return result
  }
}

type Deletion = {send: () => Promise<unknown>; isGone: () => Promise<boolean>}

/** Deletes something, unless that has happened already: at a try whose answer got lost, or by somebody else. */
export async function deleteOnce({send, isGone}: Deletion) {
  try {
    await send()
  } catch (error) {
    const isUnknown = (error as {status?: unknown}).status === 404
    if ((isRefusal(error) && !isUnknown) || !(await isGone().catch(() => false))) throw error
  }
}

type Steps<Request, Result> = Change<Result, [Request]> & {
  /** Runs right before the request goes out, and rejects when it must not. */
  check?: () => Promise<unknown>
}

type Outcome<Result> = {
  result: Result
  /** An earlier try had succeeded, with other input. What the user has entered since is not saved. */
  isOutdated?: boolean
}

/**
 * Makes a function for one form. It adds or changes something once, however often the user presses the button. If the
 * last try got no answer, the next one first looks whether it had succeeded.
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
    unanswered = undefined // All before it is over and done with, too.
    return {result}
  }
}

type Addition<Request, Result> = Steps<Request, Result> & {
  /** An earlier try has added something after all: gives it the content of this one. */
  change: (added: Result) => Promise<unknown>
}

/** Like `sendOnce`, for a form whose user may change the input between two tries: what was added is then changed. */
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
