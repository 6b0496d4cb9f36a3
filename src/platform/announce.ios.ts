import {AccessibilityInfo} from 'react-native'

import type {Announce} from './announce.types'

/** Announces the text itself, because iPhones don't support live regions. */
export const announce: Announce = text => AccessibilityInfo.announceForAccessibility(text)
