/** The changes that are being saved now. Each one may take several requests, which a sign-out would cut off. */
let changes = new Set<Promise<unknown>>()

/** Notes a change, so that a sign-out can wait for it. Returns the same promise. */
export function trackChange<Result>(change: Promise<Result>) {
  const underWay = changes
  const forget = () => underWay.delete(change)
  underWay.add(change)
  change.then(forget, forget)
  return change
}

export const hasPendingChanges = () => changes.size > 0

/** Resolves when no change is under way any more, with whether none of them has been rejected. */
export async function waitForPendingChanges() {
  let haveWorked = true
  // One change may lead to the next: completed work also ends the user's time on it.
  while (hasPendingChanges()) {
    const results = await Promise.allSettled(changes)
    haveWorked &&= results.every(({status}) => status === 'fulfilled')
  }
  return haveWorked
}

/** Call it when the user changes: the last user's changes may never come to an end. */
export function clearPendingChanges() {
  changes = new Set()
}
