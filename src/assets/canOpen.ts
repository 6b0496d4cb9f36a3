import type {NavigationProp, ParamListBase} from '@react-navigation/native'

export type Navigation = Pick<NavigationProp<ParamListBase>, 'navigate' | 'getState' | 'getParent'>

/** Whether this route can be reached from here. What leads nowhere must not look as if it could be pressed. */
export function canOpen(navigation: Navigation | undefined, route: string): boolean {
  if (!navigation) return false
  return navigation.getState().routeNames.includes(route) || canOpen(navigation.getParent(), route)
}
