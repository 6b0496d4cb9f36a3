import {View} from 'react-native'

import type {ConcealableProps} from './Concealable.types'

/** While `isConcealed`, screen readers skip the children: they are out of sight, or only a picture. */
export const Concealable = ({isConcealed, children}: ConcealableProps) => (
  <View style={{flex: 1}} aria-hidden={isConcealed}>
    {children}
  </View>
)
