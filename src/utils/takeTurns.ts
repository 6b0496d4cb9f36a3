/**
 * Makes a function that begins work when it is its turn. On a bad line, many uploads at once would wait in silence until
 * each is given up.
 */
export function takeTurns(mostAtOnce: number) {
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
