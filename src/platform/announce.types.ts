/** Says a text that has just come up, beside a live region that shows it. */
export type Announce = (text: string) => void
