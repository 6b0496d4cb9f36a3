import {useState} from 'react'
import {Pressable, Text} from 'react-native'

/** Shows a button. After a press on it, shows the children instead. */
export function Opener({children}) {
  const [isOpen, setIsOpen] = useState(false)
  if (isOpen) return children
  return (
    <Pressable testID="open" onPress={() => setIsOpen(true)}>
      <Text>Open</Text>
    </Pressable>
  )
}
