export type StoreVersion = {isNeeded: boolean; storeUrl: string}

/** Asks the app store for a newer version than the installed one. Resolves with undefined if it has no such app. */
export type CheckStoreVersion = (options: {packageName: string}) => Promise<StoreVersion | undefined>
