import type {FastifyRequest} from 'fastify'

import {readToken} from './identity/tokens'
import type {Platform} from './platform'
import {refuse} from './routes'
import type {Asset} from './seed/assets'
import type {Data, Person} from './seed/seed'

/** Returns the user of an access token, and when it expires. Returns undefined if the token isn't valid. */
export function findSession(platform: Platform, authorization = '') {
  const claims = readToken(authorization.replace(/^Bearer /, ''))
  const user = platform.data.users.get(Number(claims?.[`${platform.url}/cv_user_id`]))
  return claims?.aud?.includes(platform.url) && user ? {user, expiresAt: (claims.exp ?? 0) * 1000} : undefined
}

/** Returns the user who sends the request, or answers 401. Only uploads may omit the word "Bearer". */
export function authenticate({headers: {authorization}, url}: FastifyRequest, platform: Platform) {
  const session =
    authorization?.startsWith('Bearer ') || url.startsWith('/uploads?')
      ? findSession(platform, authorization)
      : undefined
  return session ?? refuse(401, 'The access token is missing, wrong or expired.')
}

/** A company sees the machines that it owns, repairs or rents. */
export const isAssetSeenBy = ({rentals}: Data, companyId: number, asset: Asset) =>
  asset.company_id === companyId ||
  asset.service_company_id === companyId ||
  rentals.get(asset.rental_id ?? 0)?.order?.purchase_order?.company_id === companyId

/** The routes that users with `read_only` must not use. */
const CHANGES =
  /^(?!GET).* \/(assets|companies|deliveries|rentals|users\/:userId(\/assets)?$|velloqs|work-order)/

export function checkRights(
  route: string,
  {user_id, company_id, read_only}: Person,
  params: Record<string, string>,
) {
  if (params.userId && Number(params.userId) !== user_id) refuse(403, "You can't act for other users.")
  if (params.companyId && Number(params.companyId) !== company_id)
    refuse(403, 'You work for another company.')
  if (read_only && CHANGES.test(route)) refuse(403, 'You may look, but not change anything.')
}
