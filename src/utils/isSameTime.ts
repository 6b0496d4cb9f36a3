/** Whether a server's time is the one that it was given. Servers round it. */
export const isSameTime = (one: string, other: string) =>
  Math.abs(Date.parse(one) - Date.parse(other)) <= 1000
