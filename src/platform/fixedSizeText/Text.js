import Text from 'react-native/Libraries/Text/Text'

import {fixedSize} from './fixedSize'

// metro.config.js replaces React Native's own `Text` by this component.
export default fixedSize(Text)
