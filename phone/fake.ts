/** Hears of each fault: of the app, or of a fake that doesn't exist yet. */
export type Report = (fault: string) => void

/**
 * A stand-in with only those functions that the walk needs. A call of any other one fails, and says which: then it is
 * time to write it.
 */
export function fake<T extends object>(name: string, members: T, report: Report): T {
  return new Proxy(members, {
    get(target, key) {
      if (key in target || typeof key === 'symbol' || key === 'then' || key === 'toJSON')
        return Reflect.get(target, key)
      // No arrow function: some of these are classes, which the app extends as it starts.
      return function missing() {
        const fault = `${name}.${key} has no fake`
        report(fault)
        throw new Error(fault)
      }
    },
  })
}

/** Calls whose effect nobody sees here. */
export const ignoring = <Name extends string>(...names: Name[]) =>
  Object.fromEntries(names.map(name => [name, () => {}])) as Record<Name, () => void>
