/** Puts a copy of the photo among the user's own. Rejects with `PermissionRefused` when the app may not do so. */
export type SaveToLibrary = (uri: string, name: string) => Promise<void>
