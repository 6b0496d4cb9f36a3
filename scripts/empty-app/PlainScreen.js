// So many texts below each other, and nothing else: the measure that our screens are held against.
import {useState} from 'react'
import {Pressable, ScrollView, Text} from 'react-native'

export function PlainScreen({textCount}) {
  const [isOpen, setIsOpen] = useState(false)
  if (!isOpen) {
    return (
      <Pressable testID="open" onPress={() => setIsOpen(true)}>
        <Text>Open</Text>
      </Pressable>
    )
  }
  return (
    <ScrollView>
      {Array.from({length: textCount}, (_, index) => (
        <Text key={index} testID="text">{`Text ${index}, as long as most of those in our app`}</Text>
      ))}
    </ScrollView>
  )
}
