// So many texts below each other, and nothing else: the measure that our screens are held against.
import {ScrollView, Text} from 'react-native'

import {Opener} from './Opener'

const Texts = ({count}) => (
  <ScrollView>
    {Array.from({length: count}, (_, index) => (
      <Text key={index} testID="text">{`Text ${index}, as long as most of those in our app`}</Text>
    ))}
  </ScrollView>
)

export const PlainScreen = ({textCount}) => (
  <Opener>
    <Texts count={textCount} />
  </Opener>
)
