import {isPage} from './isPage'

/** Fails unless the file server itself has taken the file: many a network answers in its place, and says "200" too. */
export function assertStored(status: number, answer: string) {
  if (status < 200 || status > 299) throw new Error(`The file server answered with status ${status}`)
  if (isPage(answer)) throw new Error('A page of this network answered in place of the file server')
}
