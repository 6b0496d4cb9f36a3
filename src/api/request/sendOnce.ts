import {isRefusal} from './isRefusal'

type Change<Result, Args extends unknown[] = []> = {
  send: () => Promise<Result>
  /** What the request has brought about, if it has. */
  find: (...args: Args) => Promise<Result | undefined>
}

/** Changes something. When the answer gets lost, it may have happened all the same: then its result is looked for. */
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
 * Brings about a state that is the same however often it is asked for: a rental that has ended, a code on a keypad.
 * Whatever the answer was, the record tells. An earlier try may have got through, or a colleague was faster.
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
  /** It is that of an earlier call, whose request was another one. */
  isOutdated?: boolean
}

/**
 * Makes a function for a form, which changes something once, however often the user presses the button. It also knows
 * what became of the last request when the connection was gone for longer.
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
  /** Gives what an earlier try has added after all the content of this one. */
  change: (added: Result) => Promise<unknown>
}

/** Makes a function for a form, which adds one thing, however often the user tries, and whatever they type between. */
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
