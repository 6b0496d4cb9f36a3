import type {Ref} from 'react'
import {ScrollView, type ScrollViewProps} from 'react-native'

import {scrollWhileTyping} from './scrollWhileTyping'

/** A scroll view for forms. It keeps the text field that the user types into above the keyboard. */
export const FormScrollView = (props: ScrollViewProps & {ref?: Ref<ScrollView>}) => (
  <ScrollView {...scrollWhileTyping} {...props} />
)
