import type {View} from 'react-native'

/** Does nothing, because phones have no arrow keys. */
export const onArrowKey = (_view: View, _listener: (step: -1 | 1) => void) => () => {}
