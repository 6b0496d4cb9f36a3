import {fetchAsUser, NetworkPageError} from '@/api/fetchAsUser'
import {tieToUser} from '@/api/sameUser'
import {BuildConfig} from '@/config/BuildConfig'
import {NoAnswerError} from '@/identity/errors'
import {getFreshToken} from '@/kernel/freshToken'

import type {BleAdvertisementPayload} from './payload'

/** A hiccup of the sign-in or of a guest network says nothing about the tag. */
const isPassing = (error: unknown) => error instanceof NoAnswerError || error instanceof NetworkPageError

/** Rejects when the platform doesn't know the tag, or didn't answer. With any other outcome its turn comes again. */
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
  ).catch(error => {
    if (!isPassing(error)) throw error
  })
  if (answer?.status === 404) throw new Error('Tracker not found in our system')
}
