import {Platform} from 'react-native'

import {buildKeys} from './buildKeys'
import type {Messaging} from './messaging.types'

const appId = buildKeys.INTERCOM_APP_ID
const apiKey = Platform.OS === 'ios' ? buildKeys.INTERCOM_IOS_API_KEY : buildKeys.INTERCOM_ANDROID_API_KEY

type Sdk = typeof import('@intercom/intercom-react-native')
type Call = (intercom: Sdk['default'], sdk: Sdk) => Promise<unknown>

let started: Promise<Sdk> | undefined

async function start(appKey: string, id: string) {
  const sdk = await import('@intercom/intercom-react-native')
  await sdk.default.initialize(appKey, id)
  return sdk
}

/**
 * Starts the service if necessary, then runs the call. The service starts with the first call, so that it does not
 * delay the start of the app. Does nothing if the build has no keys for the service.
 */
async function withService(call: Call) {
  if (!appId || !apiKey) return
  started ??= start(apiKey, appId).catch(error => {
    started = undefined
    throw error
  })
  const sdk = await started
  await call(sdk.default, sdk)
}

async function openWindow(call: Call) {
  if (!appId || !apiKey) throw new Error('This build has no keys for the messaging service')
  await withService(call)
}

export const messaging: Messaging = {
  logEvent: name => withService(intercom => intercom.logEvent(name)),
  setUserHash: hash => withService(intercom => intercom.setUserHash(hash)),
  registerIdentifiedUser: user => withService(intercom => intercom.loginUserWithUserAttributes(user)),
  updateUser: user => withService(intercom => intercom.updateUser(user as object)),
  displaySurvey: surveyId =>
    openWindow((intercom, {IntercomContent}) =>
      intercom.presentContent(IntercomContent.surveyWithSurveyId(surveyId)),
    ),
  displayMessageComposer: () => openWindow(intercom => intercom.presentMessageComposer()),
  logout: () => withService(intercom => intercom.logout()),
}
