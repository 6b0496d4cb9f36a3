/** The build's settings as texts under their key names. A key that the build does not set is absent. */
export type BuildKeys = Readonly<Record<string, string | undefined>>
