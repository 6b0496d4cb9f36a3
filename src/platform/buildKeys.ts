import Constants from 'expo-constants'

import type {BuildKeys} from './buildKeys.types'

export const buildKeys: BuildKeys = Constants.expoConfig?.extra?.buildKeys ?? {}
