import {assertStored} from './assertStored'
import {openLocalFile} from './localFile'
import type {PutFile} from './putFile.types'
import {withIdleTimeout, IDLE_TIMEOUT_MS} from './withIdleTimeout'

export const putFile: PutFile = async (url, {uri, type}, onProgress) => {
  const file = await openLocalFile(uri)
  const {status, body} = await withIdleTimeout(IDLE_TIMEOUT_MS, (signal, onSignOfLife) =>
    file.upload(url, {
      httpMethod: 'PUT',
      headers: {'Content-Type': type},
      // In a background session, an iPhone would wait for days after a lost connection, and report no failure.
      sessionType: 'foreground',
      signal,
      onProgress({bytesSent, totalBytes}) {
        onSignOfLife()
        onProgress?.({loaded: bytesSent, total: totalBytes})
      },
    }),
  )
  assertStored(status, body)
}
