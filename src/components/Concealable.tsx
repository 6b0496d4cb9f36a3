import {View} from 'react-native'

import type {ConcealableProps} from './Concealable.types'

/** Screen readers pass over what it holds while that is out of sight, or only a picture. */
export const Concealable = ({isConcealed, children}: ConcealableProps) => (
  <View style={{flex: 1}} aria-hidden={isConcealed}>
    {children}
  </View>
)
