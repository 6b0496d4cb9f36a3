import {useNavigation} from '@react-navigation/native'
import {useState} from 'react'
import {Button} from 'react-native-paper'
import {styled} from 'styled-components/native'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import type {AssetPicker} from './AssetPicker'

const {touchFindAsset} = AnalyticsEventCatalog.events.dashboard

// eslint-disable-next-line @typescript-eslint/no-require-imports -- loads on the first press, not with the dashboard
const loadPicker = (): typeof AssetPicker => require('./AssetPicker').AssetPicker

const StyledButtonFindAsset = styled(Button)`
  margin-right: ${({theme}) => theme.spacing.md}px;
`

/** The button "Find Asset" for a header, with the search that it opens. */
export function FindAssetModal() {
  const navigation = useNavigation()
  const [isVisible, setIsVisible] = useState(false)
  const [Picker, setPicker] = useState<typeof AssetPicker>()

  const open = () => {
    if (isVisible) return
    touchFindAsset()
    setPicker(loadPicker)
    setIsVisible(true)
  }
  return (
    <>
      <StyledButtonFindAsset
        compact
        contentStyle={{minHeight: MIN_TOUCH_SIZE}}
        onPress={open}
        testID="find-asset-modal-find-asset-button"
      >
        {'Find Asset '}
      </StyledButtonFindAsset>
      {Picker && (
        <Picker
          title="Find Asset"
          isVisible={isVisible}
          close={() => setIsVisible(false)}
          navigation={navigation}
          testID="find-asset-modal-asset-picker"
        />
      )}
    </>
  )
}
