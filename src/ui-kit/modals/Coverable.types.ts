import type {ViewProps} from 'react-native'

import type {ModalStack} from './modalStack'

/** The modal that this view is; without one, it holds the screens. */
export type CoverableProps = ViewProps & {stack: ModalStack; modal?: object}
