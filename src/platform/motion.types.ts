export type Motion = {
  /** The user has asked their device for less movement. */
  isReduced(): boolean
}
