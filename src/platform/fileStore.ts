import {File, Paths} from 'expo-file-system'

import type {FileStore} from './fileStore.types'
import {openLocalFile} from './localFile'

const copyOf = (name: string) => new File(Paths.document, name)

export const fileStore: FileStore = {
  async keepFile(uri, name) {
    const copy = copyOf(name)
    if (!copy.exists) await (await openLocalFile(uri)).copy(copy)
    return copy.uri
  },
  async findFile(name) {
    const copy = copyOf(name)
    return copy.exists ? copy.uri : undefined
  },
  async removeFile(name) {
    const copy = copyOf(name)
    if (copy.exists) copy.delete()
  },
}
