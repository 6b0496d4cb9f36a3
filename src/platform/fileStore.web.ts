import type {FileStore} from './fileStore.types'

const FILES = 'files'

function openDatabase() {
  return new Promise<IDBDatabase>((resolve, reject) => {
    const request = indexedDB.open('ambrel', 1)
    request.onupgradeneeded = () => request.result.createObjectStore(FILES)
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
}

async function run<Result>(
  mode: IDBTransactionMode,
  operation: (files: IDBObjectStore) => IDBRequest<Result>,
) {
  const database = await openDatabase()
  try {
    return await new Promise<Result>((resolve, reject) => {
      const transaction = database.transaction(FILES, mode)
      const request = operation(transaction.objectStore(FILES))
      // Wait for the whole transaction. If the disk is full, it fails even after its request has succeeded.
      transaction.oncomplete = () => resolve(request.result)
      transaction.onabort = () => reject(transaction.error)
    })
  } finally {
    database.close()
  }
}

/** The address of each file that was asked for. These addresses are valid until the page is closed. */
const addresses = new Map<string, string>()

async function findFile(name: string) {
  const known = addresses.get(name)
  if (known) return known
  const content = await run<Blob | undefined>('readonly', files => files.get(name))
  if (!content) return undefined
  const address = URL.createObjectURL(content)
  addresses.set(name, address)
  return address
}

export const fileStore: FileStore = {
  findFile,
  async keepFile(uri, name) {
    const kept = await findFile(name)
    if (kept) return kept
    const content = await (await fetch(uri)).blob()
    await run('readwrite', files => files.put(content, name))
    return (await findFile(name))!
  },
  async removeFile(name) {
    await run('readwrite', files => files.delete(name))
    URL.revokeObjectURL(addresses.get(name) ?? '')
    addresses.delete(name)
  },
}
