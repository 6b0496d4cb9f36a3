import {mkdtempSync} from 'node:fs'
import {tmpdir} from 'node:os'
import {join} from 'node:path'

import type {Tag} from '../local-platform/seed/bluetoothTags'
import type {Engine} from './engine'
import type {Report} from './fake'

export type Kind = 'ios' | 'android'
export type Place = {latitude: number; longitude: number}
export type Region = Place & {latitudeDelta: number; longitudeDelta: number}

/** What outlives the app. */
export type Disk = {
  storage: Map<string, string>
  secrets: Map<string, string>
  folder: string
  /** The user lets the app see some of the photos in the library. */
  maySeePhotos: boolean
}

export const createDisk = (): Disk => ({
  storage: new Map(),
  secrets: new Map(),
  folder: mkdtempSync(join(tmpdir(), 'ambrel-phone-')),
  maySeePhotos: false,
})

/** What the native modules share with each other, and with the hands that hold the phone. */
export type Device = {
  kind: Kind
  size: {width: number; height: number}
  insets: {top: number; bottom: number; left: number; right: number}
  disk: Disk
  platformUrl: string
  engine: Engine
  report: Report
  /** Tells the app of something, by React Native's emitter of device events. */
  tell(event: string, ...values: unknown[]): void
  /** The app comes to the front, or goes behind another one. */
  setInFront(isInFront: boolean): void
  /** The data of the notification whose press has started the app. */
  pressedNotification?: object
  /** The background tasks that the app has asked for. */
  tasks: Set<string>
  /** Where the phone is. */
  place: Place
  /** Carries it to another place, and lets the background tasks work with that. */
  moveTo(place: Place): Promise<void>
  /** Something nearby says this by Bluetooth. */
  hear(advertisement: Tag['advertisement']): void
  /** What the map shows. */
  region: Region
  /** Of the requests that the log service has heard of. */
  traces: Set<string>
  /** How to answer Android's dialogs for a day or a time, the oldest first. */
  dateDialogs: ((date: Date) => void)[]
  /** Whether the app has let the system's back button close it. */
  isLeft: boolean
}
