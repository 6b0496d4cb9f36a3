/**
 * Makes a function that runs at most `mostAtOnce` pieces of work at the same time. The others wait and start in the
 * order in which they came. With 1, it is a mutex.
 */
export function limitConcurrency(mostAtOnce: number) {
  let free = mostAtOnce
  const waiting: (() => void)[] = []

  return async function inTurn<Result>(work: () => Promise<Result>) {
    if (free > 0) free--
    else await new Promise<void>(resolve => waiting.push(resolve))
    try {
      return await work()
    } finally {
      const next = waiting.shift()
      if (next) next()
      else free++
    }
  }
}
