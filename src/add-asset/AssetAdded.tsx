import {StackActions} from '@react-navigation/native'
import {View} from 'react-native'
import {Button, Text} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {LABELS} from '@/assets/form/assetForm'
import {Icon} from '@/components/Icon'
import {SaveFailure} from '@/components/SaveFailure'
import {useOneAtATime} from '@/components/useOneAtATime'
import {useAppDispatch} from '@/store/hooks'
import {dismissToast} from '@/store/toast'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {TOUCHABLE} from '@/ui-kit/Touchable'

import type {AddAssetScreenProps} from './routes'
import {saveRest} from './saveNewAsset'
import {useWizard} from './wizard'

const {viewAssetDetails, addNewAsset, returnToDashboard} = AnalyticsEventCatalog.events.addAsset

const StyledScrollView = styled.ScrollView.attrs({
  contentContainerStyle: {flexGrow: 1, justifyContent: 'center', alignItems: 'center', padding: 20},
})``
const StyledViewColumn = styled.View`
  width: 100%;
  max-width: 480px;
  gap: ${({theme}) => theme.spacing.md}px;
`
const StyledViewHeading = styled.View`
  align-items: center;
`

/** The last step: the asset was created. If some values could not be saved, the user can send them again here. */
export function AssetAdded({navigation, route}: AddAssetScreenProps<'AssetAdded'>) {
  const {colors} = useAppTheme()
  const {assetId} = route.params

  // Replaces only the steps to the new asset. The screens that were open before stay below.
  const goTo = (action: ReturnType<typeof StackActions.replace | typeof StackActions.popTo>) =>
    navigation.getParent()?.dispatch(action)
  const view = () => {
    viewAssetDetails()
    goTo(StackActions.replace('AssetDetailsStack', {screen: 'AssetDetails', params: {assetId}}))
  }
  const addAnother = () => {
    addNewAsset()
    goTo(StackActions.replace('AddAssetStack'))
  }
  const goHome = () => {
    returnToDashboard()
    goTo(StackActions.popTo('DrawerStack', {screen: 'Dashboard'}))
  }
  return (
    <StyledScrollView>
      <StyledViewColumn>
        <StyledViewHeading>
          <Icon name="ri-checkbox-circle-line" size={150} color={colors.primary} />
          <Text variant="titleLarge" accessibilityRole="header">
            Asset Added
          </Text>
        </StyledViewHeading>
        <Unsaved />
        <Button mode="contained" contentStyle={TOUCHABLE} onPress={view}>
          View asset details
        </Button>
        <Button mode="outlined" contentStyle={TOUCHABLE} onPress={addAnother}>
          Add new asset
        </Button>
        <Button mode="outlined" contentStyle={TOUCHABLE} onPress={goHome}>
          Return to Dashboard
        </Button>
      </StyledViewColumn>
    </StyledScrollView>
  )
}

function Unsaved() {
  const dispatch = useAppDispatch()
  const {added, setAdded} = useWizard()
  const {isRunning: isSending, run} = useOneAtATime()
  if (!added || added.unsaved.length === 0) return null

  const sendAgain = async () => {
    dispatch(dismissToast())
    setAdded(await dispatch(saveRest(added)))
  }
  return (
    <View>
      <SaveFailure text={`Not saved yet: ${added.unsaved.map(field => LABELS[field]).join(', ')}`} />
      <Button
        contentStyle={TOUCHABLE}
        loading={isSending}
        disabled={isSending}
        onPress={() => void run(sendAgain)}
      >
        Try again
      </Button>
    </View>
  )
}
