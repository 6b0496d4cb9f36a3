import TextInput from 'react-native/Libraries/Components/TextInput/TextInput'

import {fixedSize} from './fixedSize'

// metro.config.js replaces React Native's own `TextInput` by this component.
export default fixedSize(TextInput)
