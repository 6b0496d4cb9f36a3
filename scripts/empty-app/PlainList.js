// A search field above a list of texts, and nothing else: the measure that our lists are held against.
import {useState} from 'react'
import {FlatList, Pressable, Text, TextInput, View} from 'react-native'

const COMPLAINTS = [
  "Won't start in the cold",
  'Oil spot under the machine',
  'Brakes squeal',
  'Horn stays silent',
]
const TEXTS = Array.from(
  {length: 2000},
  (_, row) =>
    `WO-${row} ${COMPLAINTS[row % COMPLAINTS.length]}, first seen by the night shift of this branch`,
).reverse()

export function PlainList() {
  const [isOpen, setIsOpen] = useState(false)
  const [searchText, setSearchText] = useState('')
  if (!isOpen) {
    return (
      <Pressable testID="open" onPress={() => setIsOpen(true)}>
        <Text>Open</Text>
      </Pressable>
    )
  }
  return (
    <View style={{flex: 1}}>
      <TextInput placeholder="Search" value={searchText} onChangeText={setSearchText} />
      <FlatList
        data={TEXTS.filter(text => text.toLowerCase().includes(searchText.toLowerCase()))}
        keyExtractor={text => text}
        renderItem={({item}) => <Text testID="row">{item}</Text>}
      />
    </View>
  )
}
