import TextInput from 'react-native/Libraries/Components/TextInput/TextInput'

import {fixedSize} from './fixedSize'

// metro.config.js hands this out as React Native's own text input.
export default fixedSize(TextInput)
