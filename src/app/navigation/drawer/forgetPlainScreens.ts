import type {NavigationAction, NavigationState, Router} from '@react-navigation/native'

import {featuresIn} from '../features'

const isPlain = (name: string) => featuresIn('drawer').some(({route, screen}) => route === name && !screen)

/** Stands for the screen from now on: the drawer draws it anew when it is opened again. */
const newKey = (name: string) => `${name}-${Math.random().toString(36).slice(2)}`

/**
 * A drawer keeps its screens when they are left. Those that are no stacks are taken away, so that each begins afresh at
 * its next opening and can ask about unsaved changes first, as in a stack.
 */
export const forgetPlainScreens = <State extends NavigationState, Action extends NavigationAction>(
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
