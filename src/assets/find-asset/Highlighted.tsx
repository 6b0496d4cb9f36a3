import {Text} from 'react-native'

const escape = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&')

/** Shows a text with each occurrence of `searchText` in bold. Upper and lower case don't matter. */
export function Highlighted({text, searchText}: {text: string; searchText?: string}) {
  if (!searchText) return text
  // The group in the pattern makes `split` return the matches, too: every second part is a match.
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
