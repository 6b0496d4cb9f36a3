import {giveUpOnSilence, LONGEST_SILENCE_MS} from './giveUpOnSilence'
import {openLocalFile} from './localFile'
import type {PutFile} from './putFile.types'

export const putFile: PutFile = async (url, {uri, type}, onProgress) => {
  const file = await openLocalFile(uri)
  const {status} = await giveUpOnSilence(LONGEST_SILENCE_MS, (signal, onSignOfLife) =>
    file.upload(url, {
      httpMethod: 'PUT',
      headers: {'Content-Type': type},
      // In the background an iPhone waits for a lost connection to come back, for days, and tells nobody.
      sessionType: 'foreground',
      signal,
      onProgress({bytesSent, totalBytes}) {
        onSignOfLife()
        onProgress?.({loaded: bytesSent, total: totalBytes})
      },
    }),
  )
  if (status < 200 || status > 299) throw new Error(`The file server answered with status ${status}`)
}
