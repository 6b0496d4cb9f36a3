/** The base class of all sign-in errors. Each class sets its own `name`: a release build shortens class names. */
export class CustomError extends Error {
  name = 'CustomError'
}

export class Auth0ResponseWithoutRefreshTokenError extends CustomError {
  name = 'Auth0ResponseWithoutRefreshTokenError'
  constructor() {
    super('The credentials Auth0 returned do not contain a refreshToken, which is a required token')
  }
}

export class Auth0StorageKeyMissingError extends CustomError {
  name = 'Auth0StorageKeyMissingError'
  constructor(key: string) {
    super(`The secure store holds no "${key}"`)
  }
}

export class Auth0StorageSetValueError extends CustomError {
  name = 'Auth0StorageSetValueError'
  constructor(
    key: string,
    readonly originalError: unknown,
  ) {
    super(`The secure store did not take "${key}" - ${errorFromUnknown(originalError).message}`)
  }
}

export class NonDecodableTokenError extends CustomError {
  name = 'NonDecodableTokenError'
  constructor(
    tokenName: string,
    readonly originalError?: Error,
  ) {
    super(`Failed to decode ${tokenName} - ${originalError?.message ?? 'invalid or malformed payload'}`)
  }
}

export class MalformedIdentityError extends CustomError {
  name = 'MalformedIdentityError'
  constructor(
    missingFields: string[],
    readonly identity: object,
  ) {
    super(`Malformed identity - missing fields: ${JSON.stringify(missingFields)}`)
  }
}

export class InvalidMimicLinkError extends CustomError {
  name = 'InvalidMimicLinkError'
  /** Pass the link without its query: errors are logged, and the query is as secret as a password. */
  constructor(linkWithoutQuery: string) {
    super(`The provided mimic link is invalid: ${linkWithoutQuery}`)
  }
}

export class UseAuth0ContextError extends CustomError {
  name = 'UseAuth0ContextError'
  constructor() {
    super('useAuth0 must be used within the context of an Auth0Provider')
  }
}

/** The server could not be reached or did not work. It has not refused the tokens, so they are still good. */
export class NoAnswerError extends CustomError {
  name = 'NoAnswerError'
  /** Whether a server answered at all, even if only with an error. */
  readonly isInReach: boolean
  constructor(readonly originalError: unknown) {
    super(errorFromUnknown(originalError).message)
    this.isInReach = Boolean((originalError as {status?: number} | undefined)?.status)
  }
}

/** The session that a caller worked for has ended in the meantime. */
export class SessionOverError extends CustomError {
  name = 'SessionOverError'
  constructor() {
    super('The session is over')
  }
}

class WrappingError extends CustomError {
  constructor(readonly originalError: Error) {
    super(originalError.message)
  }

  static fromUnknown<Wrapper>(this: new (originalError: Error) => Wrapper, value: unknown) {
    return new this(errorFromUnknown(value))
  }
}

export class LoginError extends WrappingError {
  name = 'LoginError'
}

export class LogoutError extends WrappingError {
  name = 'LogoutError'
}

export class ResumeSessionError extends WrappingError {
  name = 'ResumeSessionError'
}

export const SIGN_IN_ENDED = 'Your sign-in has ended. Please log out and sign in again.'

/** The session can't be renewed any more. The user must sign in again. */
export class SessionRefusedError extends WrappingError {
  name = 'SessionRefusedError'
  /** The text that the user sees. */
  readonly advice = SIGN_IN_ENDED
}

function toJson(value: unknown) {
  try {
    return JSON.stringify(value)
  } catch {
    return '{}'
  }
}

export function errorFromUnknown(value: unknown) {
  if (value instanceof Error) return value
  return new Error(typeof value === 'string' ? value : `Unknown error: ${toJson(value)}`)
}

type Auth0Error = {error: string; error_description: string}

/** Whether this is a refusal from the identity provider itself. */
export function isAuth0Error(value: unknown): value is Auth0Error {
  const {error, error_description} = (value ?? {}) as Partial<Auth0Error>
  return Boolean(error && error_description)
}

export const isUserCancellationAuth0Error = (value: unknown) =>
  isAuth0Error(value) && value.error === 'a0.session.user_cancelled'
