import type {View} from 'react-native'

/** Phones have no arrow keys. */
export const onArrowKey = (_view: View, _listener: (step: -1 | 1) => void) => () => {}
