export type StoreVersion = {isNeeded: boolean; storeUrl: string}

/** Asks the app store whether it holds a newer version than the one installed. */
export type CheckStoreVersion = (options: {packageName: string}) => Promise<StoreVersion | undefined>
