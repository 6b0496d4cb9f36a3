/**
 * The in-app messaging service. If the build has no keys for it, its windows can't be opened, and the other functions
 * resolve and do nothing.
 */
export type Messaging = {
  logEvent(name: string): Promise<void>
  setUserHash(hash: string): Promise<void>
  registerIdentifiedUser(user: {userId: string}): Promise<void>
  updateUser(user: {customAttributes: Record<string, unknown>}): Promise<void>
  displaySurvey(surveyId: string): Promise<void>
  displayMessageComposer(): Promise<void>
  /** Forgets the user, so that the next user starts a new conversation. */
  logout(): Promise<void>
}
