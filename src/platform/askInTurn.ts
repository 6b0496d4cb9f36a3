let lastQuestion: Promise<unknown> = Promise.resolve()

/** Asks the user for a permission once all earlier questions are answered: Android takes a second one for refused. */
export function askInTurn<Answer>(ask: () => Promise<Answer>) {
  const answer = lastQuestion.then(ask)
  lastQuestion = answer.catch(() => {})
  return answer
}
