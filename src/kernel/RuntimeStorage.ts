import {getAt, withoutValueAt, withValueAt} from './dottedPath'
import {getContext} from './KernelSettings'

/** Keeps values until the app ends, under dotted paths such as "company.information". */
export const RuntimeStorage = {
  get: (path: string) => getAt(getContext().kernel.storage, path),
  set(path: string, value: unknown) {
    const {kernel} = getContext()
    kernel.storage = withValueAt(kernel.storage, path, value)
  },
  remove(path: string) {
    const {kernel} = getContext()
    kernel.storage = withoutValueAt(kernel.storage, path)
  },
}
