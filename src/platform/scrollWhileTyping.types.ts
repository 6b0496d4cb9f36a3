import type {ScrollViewProps} from 'react-native'

/** For everything that scrolls beside or around a text field. */
export type ScrollWhileTyping = Pick<ScrollViewProps, 'keyboardDismissMode' | 'keyboardShouldPersistTaps'>
