/** The same request, whose answer no cache keeps. */
export type Uncached = (request: RequestInit & {headers: Record<string, string>}) => RequestInit
