import type {ViewProps} from 'react-native'

import type {ModalStack} from './modalStack'

/** `modal` is the modal that this view shows. Without it, the view contains the screens. */
export type CoverableProps = ViewProps & {stack: ModalStack; modal?: object}
