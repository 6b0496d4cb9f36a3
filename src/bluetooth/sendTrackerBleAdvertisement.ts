import {fetchAsUser} from '@/api/request/fetchAsUser'
import {tieToUser} from '@/api/request/sameUser'
import {BuildConfig} from '@/config/BuildConfig'
import {getFreshToken} from '@/kernel/freshToken'

import type {BleAdvertisementPayload} from './payload'

/** Reports a tag to the platform. Rejects if the tag is unknown. After other failures, it is tried again later. */
export async function sendTrackerBleAdvertisement(serial: string, payload: BleAdvertisementPayload) {
  const {apiUrl} = BuildConfig
  if (!apiUrl) return

  const assertSameUser = tieToUser()
  const token = await getFreshToken().catch(() => undefined)
  // Stops if the user has signed out in the meantime: nothing must be sent in that user's name.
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
