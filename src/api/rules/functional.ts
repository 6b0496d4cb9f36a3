import type {StoreState} from '@/store/hooks'

export {dedupeArray, mergeAsset} from '@/store/assets'

type Step = (value: any) => any

export const createSafePropertyGetter =
  <Key extends string>(key: Key) =>
  <Value>(record?: Partial<Record<Key, Value>> | null) =>
    record?.[key]

/** Flattens a list by one level. */
export const flattenArray = <Item>(list: (Item | Item[])[] = []) => list.flat() as Item[]

export const nonEmpty = (value: unknown): value is [unknown, ...unknown[]] =>
  Array.isArray(value) && value.length > 0

/** Makes a function that runs the steps from left to right. */
export const flow =
  (...steps: Step[]) =>
  (value: any) =>
    steps.reduce((result, step) => step(result), value)

export const pipe = (value: unknown, ...steps: Step[]) => flow(...steps)(value)

/** Makes a selector that keeps its last result until one of its inputs has changed. */
export function createSelector<Inputs extends unknown[], Value>(
  inputs: {[Index in keyof Inputs]: (state: StoreState, props: any) => Inputs[Index]},
  compute: (...inputs: Inputs) => Value,
) {
  let last: {inputs: Inputs; value: Value} | undefined
  return (state: StoreState, props: object = {}) => {
    const current = inputs.map(input => input(state, props)) as Inputs
    if (!last || current.some((input, index) => input !== last?.inputs[index])) {
      last = {inputs: current, value: compute(...current)}
    }
    return last.value
  }
}
