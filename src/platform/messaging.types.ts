/** The in-app messaging service. Without its keys its windows can't be opened, and all else resolves and does nothing. */
export type Messaging = {
  logEvent(name: string): Promise<void>
  setUserHash(hash: string): Promise<void>
  registerIdentifiedUser(user: {userId: string}): Promise<void>
  updateUser(user: {customAttributes: Record<string, unknown>}): Promise<void>
  displaySurvey(surveyId: string): Promise<void>
  displayMessageComposer(): Promise<void>
  /** Forgets the user, so that the next one starts a conversation of their own. */
  logout(): Promise<void>
}
