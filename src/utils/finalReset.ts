/** Takes every open screen away for this one, and asks nobody about what was typed there: its user has gone. */
export const finalReset = (route: {name: string; params?: object}) => ({
  type: 'RESET' as const,
  payload: {index: 0, routes: [route]},
  isFinal: true,
})

export const isFinal = (action: object) => 'isFinal' in action
