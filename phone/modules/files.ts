import type {UploadOptions, UploadResult} from 'expo-file-system'
import {copyFileSync, existsSync, mkdirSync, readFileSync, rmSync} from 'node:fs'
import {join} from 'node:path'
import {fileURLToPath, pathToFileURL} from 'node:url'

import {SharedObject} from './expoClasses'

/** Fakes Expo's file system. The files lie in a folder that survives a restart of the app. */
export function fileSystemModule(folder: string) {
  const addressOf = (name: string) => `${pathToFileURL(join(folder, name)).href}/`
  for (const name of ['documents', 'cache']) mkdirSync(join(folder, name), {recursive: true})

  class FileSystemPath extends SharedObject {
    readonly path: string

    constructor(readonly uri: string) {
      super()
      // On Android, the address of a library photo doesn't contain its path.
      this.path = fileURLToPath(uri.replace(/^content:.*\//, addressOf('library')))
    }
    get exists() {
      return existsSync(this.path)
    }
    validatePath() {}
    delete() {
      rmSync(this.path, {recursive: true})
    }
  }
  class FileSystemFile extends FileSystemPath {
    get type() {
      return /\.heic$/i.test(this.path) ? 'image/heic' : 'image/jpeg'
    }
    async copy(to: FileSystemFile) {
      copyFileSync(this.path, to.path)
    }
  }
  class FileSystemUploadTask extends SharedObject {
    async start(url: string, {path}: FileSystemFile, {httpMethod, headers}: UploadOptions) {
      const body = readFileSync(path)
      const response = await fetch(url, {method: httpMethod, headers, body})
      return {status: response.status, body: await response.text(), headers: {}} satisfies UploadResult
    }
  }
  return {
    cacheDirectory: addressOf('cache'),
    documentDirectory: addressOf('documents'),
    FileSystemDirectory: FileSystemPath,
    FileSystemFile,
    FileSystemUploadTask,
  }
}
