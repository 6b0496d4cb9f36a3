/** Copies of files that survive a restart of the app, each under its own name. Every operation may reject. */
export type FileStore = {
  /** Copies the file; one that is already kept under that name stays. Yields the address of the copy. */
  keepFile(uri: string, name: string): Promise<string>
  /** Where the copy lies: ask again in each run, as addresses change. Yields nothing when there is none. */
  findFile(name: string): Promise<string | undefined>
  removeFile(name: string): Promise<void>
}
