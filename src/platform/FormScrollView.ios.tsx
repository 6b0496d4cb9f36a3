import {type Ref, useEffect, useImperativeHandle, useRef} from 'react'
import {Keyboard, ScrollView, type ScrollViewProps, TextInput} from 'react-native'

import {scrollWhileTyping} from './scrollWhileTyping'

/** The layout has made room for the keyboard this long after `keyboardDidShow`. */
const ROOM_IS_MADE_AFTER_MS = 100
/** The free space below the text field, so that the user sees what comes next. */
const ROOM_BELOW = 110

function showTypedField(view: ScrollView | null) {
  const area = view?.getNativeScrollRef()
  const field = TextInput.State.currentlyFocusedInput()
  if (!view || !area || !field || !Keyboard.isVisible() || !area.contains(field)) return
  const edges = area.getBoundingClientRect()
  const {top, bottom} = field.getBoundingClientRect()
  const missing = bottom + ROOM_BELOW - edges.bottom
  const roomAbove = top - edges.top
  if (missing > 0 && roomAbove > 0) view.scrollTo({y: area.scrollTop + Math.min(missing, roomAbove)})
}

/** A scroll view for forms. It keeps the focused field above the keyboard. iPhones only do so for one-line fields. */
export function FormScrollView({ref, ...props}: ScrollViewProps & {ref?: Ref<ScrollView>}) {
  const view = useRef<ScrollView>(null)
  useImperativeHandle(ref, () => view.current!, [])
  const show = () => showTypedField(view.current)

  useEffect(() => {
    const subscription = Keyboard.addListener('keyboardDidShow', () =>
      setTimeout(() => showTypedField(view.current), ROOM_IS_MADE_AFTER_MS),
    )
    return () => subscription.remove()
  }, [])

  return (
    <ScrollView
      {...scrollWhileTyping}
      ref={view}
      onFocus={show} // when any field inside gets the focus
      onContentSizeChange={show} // a field grows with its text
      {...props}
    />
  )
}
