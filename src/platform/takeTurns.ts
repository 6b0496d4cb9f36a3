/** Makes a function that begins work when it is its turn: so much at a time, in the order in which it came. */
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
