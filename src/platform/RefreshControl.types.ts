import type {ComponentType} from 'react'
import type {StyleProp, ViewStyle} from 'react-native'

export type RefreshControlProps = {
  refreshing: boolean
  onRefresh(): void
  /** The colour of the spinner. */
  color?: string
  /** Lists and scroll views set this themselves. */
  style?: StyleProp<ViewStyle>
  children?: React.ReactNode
}

/** Lets the user refresh a list or scroll view by pulling it down. Pass it as the property `refreshControl`. */
export type RefreshControlComponent = ComponentType<RefreshControlProps>
