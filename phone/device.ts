import {mkdtempSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'

import type {Tag} from '../local-platform/seed/bluetoothTags'
import type {Engine} from './engine'
import type {Report} from './fake'

export type Kind = 'ios' | 'android'
export type Place = {latitude: number; longitude: number}
export type Region = Place & {latitudeDelta: number; longitudeDelta: number}

/** The data on the phone. It survives a restart of the app. */
export type Disk = {
  storage: Map<string, string>
  secrets: Map<string, string>
  folder: string
  /** Whether the user has allowed the app to see some photos of the library. */
  maySeePhotos: boolean
}

export const createDisk = (): Disk => ({
  storage: new Map(),
  secrets: new Map(),
  folder: mkdtempSync(join(tmpdir(), 'ambrel-phone-')),
  maySeePhotos: false,
})

/** The state of the simulated phone. The native modules and the tests share it. */
export type Device = {
  kind: Kind
  size: {width: number; height: number}
  insets: {top: number; bottom: number; left: number; right: number}
  disk: Disk
  platformUrl: string
  engine: Engine
  report: Report
  /** Sends an event to the app through React Native's `RCTDeviceEventEmitter`. */
  tell(event: string, ...values: unknown[]): void
  /** Brings the app to the foreground, or sends it to the background. */
  setInFront(isInFront: boolean): void
  /** If the user started the app by pressing a notification: the data of this notification. */
  pressedNotification?: object
  /** The names of the background tasks that the app has started. */
  tasks: Set<string>
  /** The position of the phone. */
  place: Place
  /** Moves the phone to another place. Resolves when the background tasks have processed the new position. */
  moveTo(place: Place): Promise<void>
  /** Lets the phone receive this Bluetooth advertisement. */
  hear(advertisement: Tag['advertisement']): void
  /** The part of the world that the map shows. */
  region: Region
  /** The trace ids of the requests that were reported to the log service. */
  traces: Set<string>
  /** The open date and time dialogs on Android, the oldest first. Call a function to choose a date in its dialog. */
  dateDialogs: ((date: Date) => void)[]
  /** Whether the user has closed the app with Android's back button. */
  isLeft: boolean
}
