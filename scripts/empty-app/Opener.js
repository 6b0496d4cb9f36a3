import {useState} from 'react'
import {Pressable, Text} from 'react-native'

/** Draws its content at a press. */
export function Opener({children}) {
  const [isOpen, setIsOpen] = useState(false)
  if (isOpen) return children
  return (
    <Pressable testID="open" onPress={() => setIsOpen(true)}>
      <Text>Open</Text>
    </Pressable>
  )
}
