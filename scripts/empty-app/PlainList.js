// Plain lists. `npm run bench` compares the speed of the app's lists with them.
import {useState} from 'react'
import {FlatList, Image, Text, TextInput, View} from 'react-native'

import {Opener} from './Opener'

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

/** A list of 2,000 texts with a search field above. */
export function PlainList() {
  const [searchText, setSearchText] = useState('')
  return (
    <Opener>
      <View style={{flex: 1}}>
        <TextInput placeholder="Search" value={searchText} onChangeText={setSearchText} />
        <FlatList
          data={TEXTS.filter(text => text.toLowerCase().includes(searchText.toLowerCase()))}
          keyExtractor={text => text}
          renderItem={({item}) => <Text testID="row">{item}</Text>}
        />
      </View>
    </Opener>
  )
}

const LOG = Array.from({length: 700}, (_, row) => row)

/** A list of 500 texts and 200 pictures. */
export const PlainLog = () => (
  <Opener>
    <FlatList
      data={LOG}
      keyExtractor={String}
      renderItem={({item: row}) =>
        row % 7 > 4 ? (
          <Image
            testID={`row-${row}`}
            source={{uri: `/uploads/excavator-${100_000 + row}.svg`}}
            style={{height: 140}}
          />
        ) : (
          <Text testID={`row-${row}`}>{row}. Oil spot under the machine every morning</Text>
        )
      }
    />
  </Opener>
)
