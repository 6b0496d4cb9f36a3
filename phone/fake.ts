/** Receives each fault: an error in the app, or a function whose fake is missing. */
export type Report = (fault: string) => void

/**
 * Makes a fake of a native module that contains only the functions that the tests need. If the app calls another
 * function, the test fails with its name. Then write a fake of this function.
 */
export function fake<T extends object>(name: string, members: T, report: Report): T {
  return new Proxy(members, {
    get(target, key) {
      if (key in target || typeof key === 'symbol' || key === 'then' || key === 'toJSON')
        return Reflect.get(target, key)
      // Not an arrow function: the app may extend a missing member like a class while it starts.
      return function missing() {
        const fault = `${name}.${key} has no fake`
        report(fault)
        throw new Error(fault)
      }
    },
  })
}

/** Makes functions with these names that do nothing, for calls that have no effect in the tests. */
export const ignoring = <Name extends string>(...names: Name[]) =>
  Object.fromEntries(names.map(name => [name, () => {}])) as Record<Name, () => void>
