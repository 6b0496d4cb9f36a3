import {Text} from 'react-native'

const escape = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/** A text in which what was searched for is bold, in capitals or not. */
export function Highlighted({text, searchText}: {text: string; searchText?: string}) {
  if (!searchText) return text
  // Between two parts that don't match lies one that does.
  return text.split(new RegExp(`(${escape(searchText)})`, 'i')).map((part, index) =>
    index % 2 === 0 ? (
      part
    ) : (
      <Text key={index} style={{fontWeight: '800'}}>
        {part}
      </Text>
    ),
  )
}
