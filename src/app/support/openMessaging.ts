import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {logError} from '@/platform/logError'
import {messaging} from '@/platform/messaging'
import root from '@/store'
import {displayToast} from '@/store/toast'

/** Makes a function that logs an error and tells the user. The messaging service itself shows no errors. */
function tellUser(message: string) {
  return (error: unknown) => {
    logError('In-app messaging', {error})
    root.store.dispatch(displayToast(message, 'error'))
  }
}

export const openSupportChat = () =>
  messaging
    .displayMessageComposer()
    .catch(tellUser('Customer support could not be opened. Please try again later.'))

export const openImprovementSurvey = () =>
  messaging
    .displaySurvey(AnalyticsEventCatalog.surveyIds.suggestAnImprovement)
    .catch(tellUser('The survey could not be opened. Please try again later.'))
