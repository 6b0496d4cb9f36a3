export const SOON_MS = 5_000

/** The result, or nothing if that takes long: no change of the user's time waits for what it can do without. */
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
