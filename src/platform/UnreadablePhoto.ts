/** The device can't hand over a photo of its roll: it is gone or broken, or lies in a cloud that is out of reach. */
export class UnreadablePhoto extends Error {
  name = 'UnreadablePhoto'

  constructor(
    readonly uri: string,
    cause: unknown,
  ) {
    super(`No file of ${uri}: ${cause}`)
  }
}
