import type {NativeStackScreenProps} from '@react-navigation/native-stack'

import type {NamedCode} from './keypadRules'

export type KeypadRoutes = {
  KeypadAccess: {assetId: number}
  KeypadCodeDetails: {keypadCodeId: number; keypadCode: NamedCode}
}

export type KeypadScreenProps<Route extends keyof KeypadRoutes> = NativeStackScreenProps<KeypadRoutes, Route>
