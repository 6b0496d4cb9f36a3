import {StyleSheet, View} from 'react-native'
import {Button} from 'react-native-paper'

import {AnalyticsEventCatalog} from '@/analytics/AnalyticsEventCatalog'
import {ASSET_TYPE_ID, entriesOf} from '@/api-types/ids'
import {getHumanizedAssetType} from '@/assets/assetHelpers'
import {ContentWrapper} from '@/assets/form/ContentWrapper'
import {ListRow} from '@/components/ListRow'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

import type {AddAssetScreenProps} from './routes'
import {useWizard} from './wizard'

const TYPES: ASSET_TYPE_ID[] = entriesOf(ASSET_TYPE_ID).map(([, id]) => id)

export function AssetType({navigation}: AddAssetScreenProps<'AssetType'>) {
  const {form, change} = useWizard()

  const choose = (assetTypeId: ASSET_TYPE_ID) => {
    change({assetTypeId})
    AnalyticsEventCatalog.events.addAsset.assetTypeNextStep({asset_type_id: assetTypeId})
    navigation.navigate('AssetName')
  }
  return (
    <ContentWrapper progress={0.25} title="What are you adding?">
      <View>
        {TYPES.map(type => (
          <ListRow
            key={type}
            title={getHumanizedAssetType(type)}
            titleStyle={styles.title}
            rightIcon={
              // This button can't be pressed itself, because the whole row can be pressed.
              <View style={styles.button} aria-hidden importantForAccessibility="no-hide-descendants">
                <Button
                  mode={type === form.assetTypeId ? 'contained' : 'contained-tonal'}
                  contentStyle={styles.touchable}
                >
                  Next
                </Button>
              </View>
            }
            onPress={() => choose(type)}
            testID="list-item"
          />
        ))}
      </View>
    </ContentWrapper>
  )
}

const styles = StyleSheet.create({
  title: {fontSize: 16},
  button: {pointerEvents: 'none'},
  touchable: {minHeight: MIN_TOUCH_SIZE},
})
