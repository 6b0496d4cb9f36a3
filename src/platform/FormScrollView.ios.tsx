import {type Ref, useEffect, useImperativeHandle, useRef} from 'react'
import {Keyboard, ScrollView, type ScrollViewProps, TextInput} from 'react-native'

import {scrollWhileTyping} from './scrollWhileTyping'

/** The layout begins to make room when it hears of the keyboard, and is done a little later than that. */
const ROOM_IS_MADE_AFTER_MS = 100
/** So that one sees what comes next. */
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

/** By itself, an iPhone scrolls to fields of one line only. */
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
      onFocus={show} // of any field in it
      onContentSizeChange={show} // a field grows with its text
      {...props}
    />
  )
}
