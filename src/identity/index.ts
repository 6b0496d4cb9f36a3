export {useAccessToken, useAuth0, useIdToken} from './Auth0Context'
export {Auth0Provider} from './Auth0Provider'
export {Auth0Storage} from './Auth0Storage'
export {
  Auth0ResponseWithoutRefreshTokenError,
  Auth0StorageKeyMissingError,
  Auth0StorageSetValueError,
  InvalidMimicLinkError,
  isAuth0Error,
  isUserCancellationAuth0Error,
  LoginError,
  LogoutError,
  MalformedIdentityError,
  NoAnswerError,
  ResumeSessionError,
  SessionRefusedError,
  UseAuth0ContextError,
} from './errors'
export {isMimicSession, tryExtractIdentity, type Identity} from './extractIdentity'
export {IdentityProvider, useIdentity, withIdentity} from './IdentityProvider'
export {getCustomClaim, tryDecodeToken} from './tokenClaims'
