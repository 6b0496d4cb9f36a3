/** Returns the request with a setting that keeps its answer out of all caches. */
export type Uncached = (request: RequestInit & {headers: Record<string, string>}) => RequestInit
