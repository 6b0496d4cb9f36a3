/** Keeps copies of files, each under its own name, also after a restart of the app. Every operation may reject. */
export type FileStore = {
  /** Copies the file, unless there is already a copy under this name. Resolves with the address of the copy. */
  keepFile(uri: string, name: string): Promise<string>
  /**
   * Resolves with the address of the copy, or with undefined if there is none. Addresses change when the app restarts,
   * so don't store them.
   */
  findFile(name: string): Promise<string | undefined>
  removeFile(name: string): Promise<void>
}
