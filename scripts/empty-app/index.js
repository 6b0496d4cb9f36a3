// An app that shows the text of Expo's template. `npm run bench` compares the start-up time of our app with it.
import {registerRootComponent} from 'expo'
import {Text, View} from 'react-native'

const App = () => (
  <View style={{flex: 1, alignItems: 'center', justifyContent: 'center'}}>
    <Text>Open up App.js to start working on your app!</Text>
  </View>
)

const {hash} = window.location
if (hash === '#list') import('./PlainList').then(module => registerRootComponent(module.PlainList))
else if (hash === '#log') import('./PlainList').then(module => registerRootComponent(module.PlainLog))
else if (hash.startsWith('#texts='))
  import('./PlainScreen').then(({PlainScreen}) =>
    registerRootComponent(() => <PlainScreen textCount={Number(hash.slice('#texts='.length))} />),
  )
else registerRootComponent(App)
