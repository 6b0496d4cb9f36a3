import type {NavigationAction, NavigationState, Router} from '@react-navigation/native'

import {featuresIn} from '../features'

const isPlain = (name: string) => featuresIn('drawer').some(({route, screen}) => route === name && !screen)

/** Makes a new key for a screen. Because of the new key, the drawer builds the screen anew when it is opened again. */
const newKey = (name: string) => `${name}-${Math.random().toString(36).slice(2)}`

/**
 * A drawer keeps its screens when the user leaves them. This router forgets such a screen, unless it is a stack. So the
 * screen starts fresh when it is opened again, and can ask about unsaved changes first, as a screen in a stack does.
 */
export const resetScreensOnBlur = <State extends NavigationState, Action extends NavigationAction>(
  original: Router<State, Action>,
): Partial<Router<State, Action>> => ({
  getStateForAction(state, action, options) {
    const next = original.getStateForAction(state, action, options)
    const left = state.routes[state.index]
    if (!isPlain(left.name) || !next || next.index === state.index) return next
    const routes = next.routes.map(route =>
      route.key === left.key ? {...route, key: newKey(left.name)} : route,
    )
    return {...next, routes} as typeof next
  },
})
