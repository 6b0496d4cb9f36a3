import {isHtmlPage} from './isHtmlPage'

/** Throws unless the file server has stored the file. Some networks answer in its place, even with status 200. */
export function assertStored(status: number, answer: string) {
  if (status < 200 || status > 299) throw new Error(`The file server answered with status ${status}`)
  if (isHtmlPage(answer)) throw new Error('A page of this network answered in place of the file server')
}
