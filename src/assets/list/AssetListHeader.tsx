import {Pressable, StyleSheet} from 'react-native'
import {Text} from 'react-native-paper'

import {PaperHeader, PaperHeaderButton, PaperHeaderCenter} from '@/assets/PaperHeader'
import {Skeleton} from '@/ui-kit/Skeleton'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

type Props = {
  totalAssetCount?: number
  loading: boolean
  /** Whether the search has failed, so that the number of assets is unknown. */
  hasFailed?: boolean
  isAssetListVisible: boolean
  setActiveSnapPoint: (index: number) => void
  /** Without it, there is no button "Add asset". */
  pressAddAsset?: () => void
}

const FULL_HEIGHT = 3
/** The width of each side, in percent. "Add asset" fits in one line even on the smallest phones. */
const SIDE = 25

const countAssets = (count = 0) => `${count || 'No'} ${count === 1 ? 'asset' : 'assets'}`

/** Shows how many assets were found. A press opens the list. */
export function AssetListHeader({
  totalAssetCount,
  loading,
  hasFailed = false,
  isAssetListVisible,
  setActiveSnapPoint,
  pressAddAsset,
}: Props) {
  const {colors, spacing} = useAppTheme()
  return (
    <PaperHeader style={{paddingHorizontal: spacing.md}}>
      <PaperHeaderButton width={SIDE} />
      <PaperHeaderCenter>
        <Pressable
          // In browsers, each role is another HTML element. Without a new key, the old elements would stay in memory.
          key={isAssetListVisible ? 'header' : 'button'}
          style={styles.count}
          disabled={isAssetListVisible}
          onPress={() => setActiveSnapPoint(FULL_HEIGHT)}
          accessibilityRole={isAssetListVisible ? 'header' : 'button'}
          accessibilityLabel={loading ? 'Loading assets' : undefined}
          testID="asset-count-wrapper"
        >
          {loading ? (
            <Skeleton />
          ) : (
            <Text variant="titleMedium" testID="asset-list-header-title">
              {hasFailed ? 'Assets' : countAssets(totalAssetCount)}
            </Text>
          )}
        </Pressable>
      </PaperHeaderCenter>
      <PaperHeaderButton width={SIDE} onPress={pressAddAsset}>
        {pressAddAsset && (
          <Text variant="labelLarge" style={[styles.add, {color: colors.primary}]}>
            Add asset
          </Text>
        )}
      </PaperHeaderButton>
    </PaperHeader>
  )
}

const styles = StyleSheet.create({
  count: {minHeight: MIN_TOUCH_SIZE, alignItems: 'center', justifyContent: 'center'},
  add: {textAlign: 'right'},
})
