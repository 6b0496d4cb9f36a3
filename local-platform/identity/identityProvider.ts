import type {FastifyInstance} from 'fastify'
import {createHash, randomUUID} from 'node:crypto'
import {URL} from 'node:url'

import type {Platform} from '../platform'
import type {Person} from '../seed/seed'
import {signInPage} from './signInPage'
import {type Claims, readToken, signToken} from './tokens'

/** `userId` is the user whom the app shows, `emailOfPerson` the person who uses it. They differ in mimicry. */
type Session = {id: string; userId: number; emailOfPerson: string}
type Pending = Session & {clientId: string; redirectUri: string; challenge: string; nonce?: string}

/** Serves those parts of OpenID Connect with PKCE that a phone app needs, at {url}/identity. */
export function identityProvider(app: FastifyInstance, platform: Platform) {
  const pending = new Map<string, Pending>()
  const usedRefreshTokens = new Set<string>()
  const endedSessions = new Set<string>()

  /** Finds a person by user id or e-mail address. */
  const personNamed = (name: string | null) =>
    [...platform.data.users.values()].find(
      user => String(user.user_id) === name || user.email_address === name,
    )

  const withheld = (claims: Claims) =>
    Object.fromEntries(
      Object.entries(claims).filter(
        ([name]) => !platform.settings.withheldClaims.includes(name.slice(name.lastIndexOf('/') + 1)),
      ),
    )

  function issueTokens({id, userId, emailOfPerson}: Session, clientId: string, nonce?: string) {
    const {url, settings} = platform
    const user = platform.data.users.get(userId)!
    const now = Math.floor(Date.now() / 1000)
    const custom = (claims: Claims) =>
      Object.fromEntries(Object.entries(claims).map(([name, value]) => [`${url}/${name}`, value]))
    const standard = {iss: `${url}/identity/`, sub: `local|${userId}`, iat: now, jti: randomUUID()}
    const exp = now + settings.tokenLifetimeSeconds
    const shared = custom({
      cv_user_id: user.user_id,
      cv_company_id: user.company_id,
      cv_security_level_id: user.security_level_id,
      cv_user_name: `${user.first_name} ${user.last_name}`,
      cv_user_email: user.email_address,
    })
    const ofIdentity = custom({
      cv_identity_id: `local|${userId}`,
      cv_company_name: user.company.name,
      cv_read_only: user.read_only,
    })
    return {
      access_token: signToken(
        withheld({...standard, ...shared, exp, aud: [url, `${url}/identity/userinfo`]}),
      ),
      id_token: signToken(
        withheld({...standard, ...shared, ...ofIdentity, exp, aud: clientId, email: emailOfPerson, nonce}),
      ),
      refresh_token: signToken({...standard, aud: `${url}/identity/oauth/token`, id, userId, emailOfPerson}),
      token_type: 'Bearer',
      expires_in: settings.tokenLifetimeSeconds,
      scope: 'openid profile email offline_access',
    }
  }

  /** Starts a session in which another person, an administrator, uses the app as the given person. */
  function mimicrySession(mimicked: Person): Session {
    const administrator = [...platform.data.users.values()].find(
      user => user.security_level_id === 1 && user !== mimicked,
    )!
    return {id: randomUUID(), userId: mimicked.user_id, emailOfPerson: administrator.email_address}
  }

  app.get('/identity/authorize', (request, reply) => {
    const query = new URL(request.url, platform.url).searchParams
    const redirectUri = query.get('redirect_uri')
    const challenge = query.get('code_challenge')
    if (
      !redirectUri ||
      !URL.canParse(redirectUri) ||
      !challenge ||
      query.get('code_challenge_method') !== 'S256'
    )
      return reply
        .code(400)
        .send('The request needs redirect_uri, code_challenge and code_challenge_method=S256.')

    const redirect = (answers: Record<string, string>) => {
      const target = new URL(redirectUri)
      for (const [name, value] of Object.entries({state: query.get('state') ?? '', ...answers}))
        target.searchParams.set(name, value)
      return reply.redirect(target.href)
    }
    const signIn = (session: Session) => {
      const code = randomUUID()
      const nonce = query.get('nonce') ?? undefined
      pending.set(code, {...session, clientId: query.get('client_id') ?? '', redirectUri, challenge, nonce})
      return redirect({code})
    }

    const mimicked = personNamed(query.get('mimicPayload'))
    if (mimicked && query.get('prompt') !== 'login') return signIn(mimicrySession(mimicked))
    if (query.has('mimicPayload'))
      return redirect({error: 'unauthorized', error_description: 'The mimic payload names nobody.'})

    const choice = query.get('person')
    if (choice === '')
      return redirect({error: 'access_denied', error_description: 'User did not authorize the request'})
    const person = personNamed(choice)
    if (person) return signIn({id: randomUUID(), userId: person.user_id, emailOfPerson: person.email_address})

    return reply.type('text/html').send(signInPage(platform.data, query))
  })

  app.post<{Body: Record<string, string> | undefined}>('/identity/oauth/token', (request, reply) => {
    const body = request.body ?? {}
    const refuse = (error: string, description: string) =>
      reply.code(error === 'invalid_grant' ? 403 : 400).send({error, error_description: description})

    if (body.grant_type === 'authorization_code') {
      const session = pending.get(body.code)
      pending.delete(body.code)
      const challenge = createHash('sha256')
        .update(body.code_verifier ?? '')
        .digest('base64url')
      if (!session || session.redirectUri !== body.redirect_uri || session.clientId !== body.client_id)
        return refuse('invalid_grant', 'Invalid authorization code')
      if (session.challenge !== challenge) return refuse('invalid_grant', 'Failed to verify code verifier')
      return issueTokens(session, session.clientId, session.nonce)
    }

    if (body.grant_type === 'refresh_token') {
      const token = body.refresh_token ?? ''
      const claims = readToken(token)
      const {id, userId, emailOfPerson} = (claims ?? {}) as Session
      const isOurs = claims?.aud === `${platform.url}/identity/oauth/token` && platform.data.users.has(userId)
      // A token that is used twice may have been stolen, so the whole session ends.
      if (platform.settings.refuseUsedRefreshTokens && usedRefreshTokens.has(token)) endedSessions.add(id)
      if (!isOurs || endedSessions.has(id))
        return refuse('invalid_grant', 'Unknown or invalid refresh token.')
      usedRefreshTokens.add(token)
      const mimicked = personNamed(body.mimicPayload ?? null)
      const person = mimicked ? mimicrySession(mimicked) : {userId, emailOfPerson}
      return issueTokens({...person, id}, body.client_id)
    }
    return refuse('unsupported_grant_type', 'Unsupported grant type')
  })

  app.get<{Querystring: {returnTo?: string}}>('/identity/v2/logout', ({query: {returnTo}}, reply) =>
    returnTo ? reply.redirect(returnTo) : 'Signed out.',
  )
}
