/** Whether two times differ by at most a second. A server may round the time that it was given. */
export const isSameTime = (one: string, other: string) =>
  Math.abs(Date.parse(one) - Date.parse(other)) <= 1000
