/** The Bluetooth services that tags advertise. The last four digits of the first group are a service's short id. */
export const SERVICE_UUIDS = {
  /** The first byte of the message tells which kind of tracker sends it. */
  OEMDD_GENERIC: '0000fdf4-0000-1000-8000-00805f9b34fb',
  OEMDD_LEGACY: 'c50b6bb7-7522-4df1-bbca-15710668df5f',
  MILWAUKEE: 'a3e68a83-4c4d-4778-bd0a-829fb434a7a1',
  MILWAUKEE_16_BIT: '0000fdf5-0000-1000-8000-00805f9b34fb',
  WGX_IBEACON: '0000356e-0000-1000-8000-00805f9b34fb',
}

/** The platform's ids for kinds of trackers. */
export enum TRACKER_TYPES_ID {
  OEMDD = 22,
  WGX_IBEACON = 24,
  MILWAUKEE = 35,
}

/** The strongest signal of each grade, in dBm. */
export enum RSSI_THRESHOLDS {
  UNSTABLE_THRESHOLD = -90,
  POOR_THRESHOLD = -80,
  DEFAULT_OK_THRESHOLD = -70,
  GOOD_THRESHOLD = -60,
  EXCELLENT_THRESHOLD = 0,
}
