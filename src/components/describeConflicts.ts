/** The warning of a form before it replaces other users' changes, or undefined if there are no such changes. */
export const describeConflicts = (theirs: string[]) =>
  theirs.length > 0
    ? `Somebody has changed this in the meantime:\n${theirs.join('\n')}\nSave again to replace it with yours.`
    : undefined
