import {RefreshControl as NativeRefreshControl} from 'react-native'

import type {RefreshControlComponent} from './RefreshControl.types'

export const RefreshControl: RefreshControlComponent = ({color, ...props}) => (
  <NativeRefreshControl {...props} colors={color ? [color] : undefined} tintColor={color} />
)
