import {cancelWork} from '@/kernel/cancelWork'
import {KernelAuthentication} from '@/kernel/KernelAuthentication'

export const SOON_MS = 5_000

/**
 * Resolves with the result, or with undefined if it fails or takes longer than five seconds. For data that a change of
 * the user's time can do without. If another user signs in meanwhile, the change is cancelled: otherwise it would be made
 * to their time.
 */
export async function withTimeout<Result>(loading: Promise<Result>) {
  const userId = KernelAuthentication.getUserId()
  let timer: ReturnType<typeof setTimeout> | undefined
  const tooLate = new Promise<undefined>(resolve => {
    timer = setTimeout(resolve, SOON_MS, undefined)
  })
  const result = await Promise.race([loading.catch(() => undefined), tooLate])
  clearTimeout(timer)
  if (KernelAuthentication.getUserId() !== userId) await cancelWork()
  return result
}
