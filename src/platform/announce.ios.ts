import {AccessibilityInfo} from 'react-native'

import type {Announce} from './announce.types'

/** An iPhone knows no live regions. */
export const announce: Announce = text => AccessibilityInfo.announceForAccessibility(text)
