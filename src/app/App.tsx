import {NavigationContainer} from '@react-navigation/native'
import {createNativeStackNavigator} from '@react-navigation/native-stack'
import {Button, PaperProvider, Text} from 'react-native-paper'
import {GestureHandlerRootView} from 'react-native-gesture-handler'
import {BottomSheetModalProvider} from '@gorhom/bottom-sheet'
import {PortalProvider} from 'react-native-teleport'
import {Svg} from 'react-native-svg'

const Stack = createNativeStackNavigator()
const Screen = () => (
  <>
    <Text>Hello</Text>
    <Button>Sign In</Button>
    <Svg />
  </>
)
export function App() {
  return (
    <GestureHandlerRootView>
      <PortalProvider>
        <PaperProvider>
          <BottomSheetModalProvider>
            <NavigationContainer>
              <Stack.Navigator>
                <Stack.Screen name="Login" component={Screen} />
              </Stack.Navigator>
            </NavigationContainer>
          </BottomSheetModalProvider>
        </PaperProvider>
      </PortalProvider>
    </GestureHandlerRootView>
  )
}
