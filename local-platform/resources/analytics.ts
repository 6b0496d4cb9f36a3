import {createHash} from 'node:crypto'

import {readToken} from '../identity/tokens'
import {answer, type Routes} from '../routes'

export const analyticsRoutes: Routes = {
  /** Returns the user as the analytics relay knows them, and whether somebody else uses the app as this user. */
  'POST /tallibar/identity': ({user, body, platform}) => {
    const {email} = readToken(body.idToken ?? '') ?? {}
    const isMimic = email !== undefined && email !== user.email_address
    const userName = `${user.first_name} ${user.last_name}`
    return {
      unique_identity: `${isMimic ? `${email} as ` : ''}${userName} (${user.user_id})`,
      user_id: user.user_id,
      user_name: userName,
      first_name: user.first_name,
      last_name: user.last_name,
      email_address: user.email_address,
      company_id: user.company_id,
      company_name: user.company.name,
      company_timezone: user.company.timezone,
      user_timezone: user.timezone,
      phone_number: user.phone_number,
      mimic_user: isMimic,
      cached: false,
      user_hash: createHash('sha256').update(`${platform.url}${user.user_id}`).digest('hex').slice(0, 32),
      user_created_at: '2023-04-03T14:05:00.000Z',
    }
  },

  'POST /tallibar/events': ({platform, body}) => {
    for (const event of body)
      platform.serviceCalls.push({service: 'tallibar', operation: 'event', arguments: event})
    return answer(204)
  },
}
