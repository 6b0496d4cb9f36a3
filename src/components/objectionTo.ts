/** What a form says before it replaces what others have changed since it was opened. Nothing where nobody has. */
export const objectionTo = (theirs: string[]) =>
  theirs.length > 0
    ? `Somebody has changed this in the meantime:\n${theirs.join('\n')}\nSave again to replace it with yours.`
    : undefined
