import {ActivityIndicator, FlatList, StyleSheet, View} from 'react-native'

import {Button} from '@/components/Button'
import {Notice} from '@/components/Notice'
import {ScreenFooter} from '@/components/ScreenFooter'
import {TryAgain} from '@/components/TryAgain'
import {RefreshControl} from '@/platform/RefreshControl'
import {COLUMN} from '@/ui-kit/column'
import {useInsets} from '@/ui-kit/insets'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import {useBluetoothContext} from './BluetoothProvider'
import {TagRow} from './TagRow'
import {useHeardTags} from './useHeardTags'
import {type TagOnAsset, useTrackers} from './useTrackers'

const drawRow = ({item}: {item: TagOnAsset}) => <TagRow {...item} />
const keyOf = ({tag: {id, serial}}: TagOnAsset) => `${id}-${serial}`

/** The screen with the company's tracker tags that the phone hears nearby. */
export function BleGateway() {
  const {errorMessage} = useBluetoothContext()
  const {count, tags, isScanning, restart} = useHeardTags()
  const {rows, isLoading, hasFailed, retry} = useTrackers(tags)
  const {colors} = useAppTheme()
  const {bottom} = useInsets()

  function sayMore() {
    if (errorMessage) return null
    if (isScanning || isLoading) {
      return (
        <ActivityIndicator
          size="large"
          color={colors.onSurfaceVariant}
          accessibilityLabel="Scanning"
          style={styles.spinner}
        />
      )
    }
    if (hasFailed) return <TryAgain text="Some tags nearby could not be looked up." onPress={retry} />
    if (rows.length > 0) return null
    return (
      <Notice text={count === 0 ? 'No Devices Found' : 'None of the tags nearby belong to your company.'} />
    )
  }

  return (
    <View style={styles.screen}>
      <FlatList
        data={rows}
        renderItem={drawRow}
        keyExtractor={keyOf}
        refreshControl={<RefreshControl refreshing={false} onRefresh={restart} color={colors.primary} />}
        ListHeaderComponent={errorMessage ? <Notice text={errorMessage} /> : null}
        ListFooterComponent={sayMore()}
        contentContainerStyle={{...COLUMN, paddingBottom: isScanning ? bottom : 0}}
      />
      {!isScanning && (
        <ScreenFooter>
          <View style={COLUMN}>
            <Button
              buttonType="primary"
              title="Press here to refresh"
              leftIcon={{name: 'sync'}}
              onPress={restart}
            />
          </View>
        </ScreenFooter>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  screen: {flex: 1},
  spinner: {padding: 24},
})
