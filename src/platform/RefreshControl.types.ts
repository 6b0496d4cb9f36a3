import type {ComponentType} from 'react'
import type {StyleProp, ViewStyle} from 'react-native'

export type RefreshControlProps = {
  refreshing: boolean
  onRefresh(): void
  /** Of the turning sign. */
  color?: string
  /** Lists and scroll views hand this over by themselves. */
  style?: StyleProp<ViewStyle>
  children?: React.ReactNode
}

/** Pull to refresh, for the property `refreshControl` of any list or scroll view. */
export type RefreshControlComponent = ComponentType<RefreshControlProps>
