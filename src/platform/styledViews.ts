/**
 * What `styled.View` and its like wrap in a browser: metro.config.js hands it to the styled components in place of all
 * of React Native, which would be loaded before the login screen. For any other component write `styled(FlatList)`.
 */
export {Image, ImageBackground, ScrollView, StyleSheet, Text, View} from 'react-native'
