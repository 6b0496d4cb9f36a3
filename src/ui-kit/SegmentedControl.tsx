import {
  Pressable,
  type StyleProp,
  StyleSheet,
  Text,
  type TextStyle,
  View,
  type ViewProps,
  type ViewStyle,
} from 'react-native'

import {COLUMN} from './column'
import {useAppTheme} from './theme/useAppTheme'
import {MIN_TOUCH_SIZE} from './Touchable'

type Props = ViewProps & {
  /** The texts of the tabs. */
  values: string[]
  selectedIndex: number
  onTabPress: (index: number) => void
  tabsContainerStyle?: StyleProp<ViewStyle>
  tabStyle?: StyleProp<ViewStyle>
  activeTabStyle?: StyleProp<ViewStyle>
  tabTextStyle?: StyleProp<TextStyle>
  activeTabTextStyle?: StyleProp<TextStyle>
}

/** A row of equally wide tabs, of which one is selected. */
export function SegmentedControl({
  values,
  selectedIndex,
  onTabPress,
  tabsContainerStyle,
  tabStyle,
  activeTabStyle,
  tabTextStyle,
  activeTabTextStyle,
  ...viewProps
}: Props) {
  const {colors, fonts} = useAppTheme()
  return (
    <View {...viewProps} role="tablist" style={[styles.tabs, tabsContainerStyle]}>
      {values.map((value, index) => {
        const isActive = index === selectedIndex
        return (
          <Pressable
            key={value}
            role="tab"
            aria-selected={isActive}
            onPress={() => onTabPress(index)}
            style={[
              styles.tab,
              {borderColor: colors.primary, backgroundColor: isActive ? colors.primary : colors.surface},
              index === 0 && styles.first,
              index === values.length - 1 && styles.last,
              tabStyle,
              isActive && activeTabStyle,
            ]}
          >
            <Text
              allowFontScaling={false}
              numberOfLines={1}
              style={[
                fonts.bodyMedium,
                {color: isActive ? colors.onPrimary : colors.primary},
                tabTextStyle,
                isActive && activeTabTextStyle,
              ]}
            >
              {value}
            </Text>
          </Pressable>
        )
      })}
    </View>
  )
}

const RADIUS = 5

const styles = StyleSheet.create({
  tabs: {...COLUMN, flexDirection: 'row', paddingHorizontal: 16, marginVertical: 10},
  tab: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: MIN_TOUCH_SIZE,
    paddingHorizontal: 4,
    borderWidth: 1,
    marginLeft: -1, // neighbours share one line
  },
  first: {marginLeft: 0, borderTopLeftRadius: RADIUS, borderBottomLeftRadius: RADIUS},
  last: {borderTopRightRadius: RADIUS, borderBottomRightRadius: RADIUS},
})
