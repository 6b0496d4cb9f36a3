import type {PutFile} from './putFile.types'

/** As on phones: a connection that takes nothing for so long is broken. */
const GIVE_UP_AFTER_MS = 60_000

export const putFile: PutFile = async (url, {uri, type}, onProgress) => {
  const content = await (await fetch(uri)).blob()
  await new Promise<void>((resolve, reject) => {
    // Unlike `fetch` it tells how much has been sent.
    const request = new XMLHttpRequest()
    let timer = 0
    const waitOn = () => {
      clearTimeout(timer)
      timer = window.setTimeout(() => request.abort(), GIVE_UP_AFTER_MS)
    }
    request.upload.onprogress = ({lengthComputable, loaded, total}) => {
      waitOn()
      if (lengthComputable) onProgress?.({loaded, total})
    }
    request.onloadend = () => {
      clearTimeout(timer)
      const {status} = request
      if (status >= 200 && status < 300) resolve()
      else
        reject(new Error(status ? `The file server answered with status ${status}` : 'The connection broke'))
    }
    request.open('PUT', url)
    request.setRequestHeader('Content-Type', type)
    request.send(content)
    waitOn()
  })
}
