export const SOON_MS = 5_000

/** Resolves with the result, or with undefined after five seconds. For a result that is useful, but not necessary. */
export async function soon<Result>(result: Promise<Result>) {
  let timer: ReturnType<typeof setTimeout> | undefined
  const tooLate = new Promise<undefined>(resolve => {
    timer = setTimeout(resolve, SOON_MS, undefined)
  })
  try {
    return await Promise.race([result, tooLate])
  } finally {
    clearTimeout(timer)
  }
}
