export type Motion = {
  /** Whether the user has asked for less movement in the settings of the device. */
  isReduced(): boolean
}
