import {test as base} from '@playwright/test'
import {rmSync} from 'node:fs'

import {type LocalPlatform, startLocalPlatform} from '../local-platform/server'
import {createDisk, type Kind} from './device'
import {type App, startApp} from './phone'
import {createUserActions, type UserActions} from './userActions'

export type PhoneOptions = {kind: Kind}

type Phone = App &
  UserActions & {
    /** Restarts the app. With `pressedNotification`, it starts from a press on a notification with this data. */
    restart(pressedNotification?: object): Promise<void>
  }

type Fixtures = {
  platform: LocalPlatform
  /** Errors that the test would not notice otherwise. After each test, it fails if there are any. */
  faults: string[]
  /** All tests of a file share this phone. */
  phone: Phone
}

export const test = base.extend<{reportFaults: void}, PhoneOptions & Fixtures>({
  kind: ['ios', {option: true, scope: 'worker'}],
  platform: [
    // eslint-disable-next-line no-empty-pattern -- Playwright reads from this pattern which fixtures are needed: none
    async ({}, provide) => {
      const platform = await startLocalPlatform({port: 0})
      await provide(platform)
      await platform.close()
    },
    {scope: 'worker'},
  ],
  // eslint-disable-next-line no-empty-pattern
  faults: [async ({}, provide) => provide([]), {scope: 'worker'}],
  phone: [
    async ({kind, platform, faults}, provide) => {
      const disk = createDisk()
      async function start(pressedNotification?: object) {
        const report = (fault: string) => void faults.push(fault)
        const app = await startApp({kind, disk, platformUrl: platform.url, pressedNotification, report})
        return {...app, ...createUserActions(app)}
      }
      const phone: Phone = {
        ...(await start()),
        async restart(pressedNotification) {
          phone.device.engine.stop()
          Object.assign(phone, await start(pressedNotification))
        },
      }
      await provide(phone)
      phone.device.engine.stop()
      rmSync(disk.folder, {recursive: true})
    },
    {scope: 'worker'},
  ],
  reportFaults: [
    async ({faults}, provide) => {
      await provide()
      if (faults.length > 0) throw new Error(faults.splice(0).join('\n\n'))
    },
    {auto: true},
  ],
})
