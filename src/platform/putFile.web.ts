import {assertStored} from './assertStored'
import type {PutFile} from './putFile.types'
import {withIdleTimeout, IDLE_TIMEOUT_MS} from './withIdleTimeout'

export const putFile: PutFile = async (url, {uri, type}, onProgress) => {
  const content = await (await fetch(uri)).blob()
  const send = (signal: AbortSignal, onSignOfLife: () => void) =>
    new Promise<XMLHttpRequest>((resolve, reject) => {
      // Use `XMLHttpRequest`, because `fetch` does not report how much has been sent.
      const request = new XMLHttpRequest()
      signal.addEventListener('abort', () => request.abort())
      request.upload.onprogress = ({lengthComputable, loaded, total}) => {
        onSignOfLife()
        if (lengthComputable) onProgress?.({loaded, total})
      }
      request.onload = () => resolve(request)
      request.onloadend = () => reject(new Error('The connection broke'))
      request.open('PUT', url)
      request.setRequestHeader('Content-Type', type)
      request.send(content)
    })
  const {status, responseText} = await withIdleTimeout(IDLE_TIMEOUT_MS, send)
  assertStored(status, responseText)
}
