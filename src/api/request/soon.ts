export const SOON_MS = 5_000

/** The result, or nothing if it takes longer than five seconds. For what would be good to know, but is not needed. */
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
