/** Saves a copy of a photo in the user's photo library. Rejects with `PermissionRefused` if that is not allowed. */
export type SaveToLibrary = (uri: string, name: string) => Promise<void>
