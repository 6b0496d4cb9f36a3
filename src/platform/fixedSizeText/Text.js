import Text from 'react-native/Libraries/Text/Text'

import {fixedSize} from './fixedSize'

// metro.config.js hands this out as React Native's own text.
export default fixedSize(Text)
