import {createNavigationContainerRef} from '@react-navigation/native'

/** Moves navigation from outside the screens. Before the container is ready nothing happens. */
export const navRef = createNavigationContainerRef<ReactNavigation.RootParamList>()
