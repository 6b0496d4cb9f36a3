/**
 * The components behind `styled.View`, `styled.Text` and so on in a browser. There, metro.config.js gives this file to
 * the styled components instead of all of React Native, which would otherwise be loaded before the login screen. For
 * any other component, write `styled(FlatList)`.
 */
export {Image, ImageBackground, ScrollView, StyleSheet, Text, View} from 'react-native'
