import {giveUpOnSilence, LONGEST_SILENCE_MS} from './giveUpOnSilence'
import type {PutFile} from './putFile.types'

export const putFile: PutFile = async (url, {uri, type}, onProgress) => {
  const content = await (await fetch(uri)).blob()
  const send = (signal: AbortSignal, onSignOfLife: () => void) =>
    new Promise<void>((resolve, reject) => {
      // Unlike `fetch` it tells how much has been sent.
      const request = new XMLHttpRequest()
      signal.addEventListener('abort', () => request.abort())
      request.upload.onprogress = ({lengthComputable, loaded, total}) => {
        onSignOfLife()
        if (lengthComputable) onProgress?.({loaded, total})
      }
      request.onloadend = () => {
        const {status} = request
        if (status >= 200 && status < 300) resolve()
        else
          reject(
            new Error(status ? `The file server answered with status ${status}` : 'The connection broke'),
          )
      }
      request.open('PUT', url)
      request.setRequestHeader('Content-Type', type)
      request.send(content)
    })
  await giveUpOnSilence(LONGEST_SILENCE_MS, send)
}
