/** Makes the screen reader say a text that has just appeared. The text must also be shown in a live region. */
export type Announce = (text: string) => void
