import type {ApiResponse} from '../request/send'

type Fields = Record<string, unknown>

const isRecord = (value: unknown): value is Fields =>
  typeof value === 'object' && value !== null && !Array.isArray(value)

/** Merges changes into settings, view by view. A list replaces the old list. */
export function mergeViewSettings(base: unknown, changes: unknown): Fields {
  const merged = isRecord(base) ? {...base} : {}
  for (const [key, change] of Object.entries(isRecord(changes) ? changes : {})) {
    merged[key] = isRecord(change) && isRecord(merged[key]) ? mergeViewSettings(merged[key], change) : change
  }
  return merged
}

/**
 * Makes a request that changes some view settings. The server can only replace all of them at once, so the request
 * reads them, merges the changes, and writes them back. If they can't be read, it writes nothing: the changes alone
 * would delete all other settings.
 */
export const mergingWrite = <Ids extends unknown[]>(
  read: (...ids: Ids) => Promise<ApiResponse>,
  write: (...args: [...ids: Ids, preferences: object]) => Promise<ApiResponse>,
) => ({
  isChange: true,
  async send(...args: [...ids: Ids, changes: object]): Promise<ApiResponse<Fields>> {
    const ids = args.slice(0, -1) as unknown as Ids
    const {status, content} = await read(...ids)
    const settings = isRecord(content) ? content.preferences : undefined
    if (status !== 200 || !isRecord(settings)) throw new Error('The view settings could not be read.')

    const preferences = mergeViewSettings(settings, args.at(-1))
    const answer = await write(...ids, preferences)
    if (answer.status >= 400) throw new Error('The view settings were not saved.')
    return {...answer, content: preferences}
  },
})
