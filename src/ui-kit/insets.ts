import {use} from 'react'
import {SafeAreaInsetsContext} from 'react-native-safe-area-context'

const NONE = {top: 0, right: 0, bottom: 0, left: 0}

/** The edges that the device keeps for itself; none outside the app's root, as in a test. */
export const useInsets = () => use(SafeAreaInsetsContext) ?? NONE
