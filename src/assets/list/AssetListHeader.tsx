import {Pressable, StyleSheet} from 'react-native'
import {Text} from 'react-native-paper'

import {PaperHeader, PaperHeaderButton, PaperHeaderCenter} from '@/assets/PaperHeader'
import {Skeleton} from '@/ui-kit/Skeleton'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {MIN_TOUCH_SIZE} from '@/ui-kit/Touchable'

type Props = {
  totalAssetCount?: number
  loading: boolean
  /** Nobody knows how many there are. */
  hasFailed?: boolean
  isAssetListVisible: boolean
  setActiveSnapPoint: (index: number) => void
  /** Without it, none can be added here. */
  pressAddAsset?: () => void
}

const FULL_HEIGHT = 3
/** In percent: enough for "Add asset" in one line on the smallest phones. */
const SIDE = 25

const countAssets = (count = 0) => `${count || 'No'} ${count === 1 ? 'asset' : 'assets'}`

/** Tells how many assets were found. Pressed, it shows them. */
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
          // In browsers each role is an element of its own, and those of before would never be let go.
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
