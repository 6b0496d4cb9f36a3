// A plain screen with many texts. `npm run bench` compares the speed of the app's screens with it.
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
