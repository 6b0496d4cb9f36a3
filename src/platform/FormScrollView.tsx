import type {Ref} from 'react'
import {ScrollView, type ScrollViewProps} from 'react-native'

import {scrollWhileTyping} from './scrollWhileTyping'

/** Scrolls around text fields, and keeps the one that is typed into above the keyboard. */
export const FormScrollView = (props: ScrollViewProps & {ref?: Ref<ScrollView>}) => (
  <ScrollView {...scrollWhileTyping} {...props} />
)
