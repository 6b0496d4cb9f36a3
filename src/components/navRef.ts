import {createNavigationContainerRef} from '@react-navigation/native'

/** Navigates from code outside the screens. It does nothing until the navigation container is ready. */
export const navRef = createNavigationContainerRef<ReactNavigation.RootParamList>()
