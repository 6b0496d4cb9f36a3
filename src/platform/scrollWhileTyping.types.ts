import type {ScrollViewProps} from 'react-native'

/** The properties for every list or scroll view that has a text field inside or beside it. */
export type ScrollWhileTyping = Pick<ScrollViewProps, 'keyboardDismissMode' | 'keyboardShouldPersistTaps'>
