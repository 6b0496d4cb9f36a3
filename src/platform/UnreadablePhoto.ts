/** The device can't read a photo of its camera roll: it is deleted or broken, or its cloud can't be reached. */
export class UnreadablePhoto extends Error {
  name = 'UnreadablePhoto'

  constructor(
    readonly uri: string,
    cause: unknown,
  ) {
    super(`No file of ${uri}: ${cause}`)
  }
}
