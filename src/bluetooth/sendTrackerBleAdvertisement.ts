import {fetchAsUser} from '@/api/request/fetchAsUser'
import {tieToUser} from '@/api/request/sameUser'
import {BuildConfig} from '@/config/BuildConfig'
import {getFreshToken} from '@/kernel/freshToken'

import type {BleAdvertisementPayload} from './payload'

/** Rejects when the platform doesn't know the tag. With any other outcome its turn comes again. */
export async function sendTrackerBleAdvertisement(serial: string, payload: BleAdvertisementPayload) {
  const {apiUrl} = BuildConfig
  if (!apiUrl) return

  const assertSameUser = tieToUser()
  const token = await getFreshToken().catch(() => undefined)
  // Nothing is sent in the name of somebody who has left.
  assertSameUser()
  if (!token) return
  const answer = await fetchAsUser(
    `${apiUrl}/trackers/${serial}/ble-advertisements`,
    {
      method: 'POST',
      headers: {'Content-Type': 'application/json', Authorization: `Bearer ${token}`},
      body: JSON.stringify(payload),
    },
    token,
  ).catch(() => undefined) // a lost connection says nothing about the tag
  if (answer?.status === 404) throw new Error('Tracker not found in our system')
}
