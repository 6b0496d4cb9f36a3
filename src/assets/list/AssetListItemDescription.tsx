import {StyleSheet, View} from 'react-native'
import {Text} from 'react-native-paper'

import type {MapAsset} from '@/assets/fleet/mapAsset'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'
import {capitalizeFirstLetter} from '@/utils/texts'

import {AttributeTooltip} from './AttributeTooltip'

type Props = {asset: MapAsset; onPress?: () => void}

/** The attributes that are shown with their text, because an icon alone would say too little. */
const WITH_TEXT = ['driver', 'fuel']

/** Returns "Small Tool" for "smallTool" and for "small tool". */
const capitalize = (text: string) =>
  capitalizeFirstLetter(text).replace(/\s\S/g, letter => letter.toUpperCase())

/** The lines below an asset's name: make, model and type, the address, and the attributes. */
export function AssetListItemDescription({asset: {makeModel, type, location, attributes}, onPress}: Props) {
  const style = {color: useAppTheme().colors.onSurfaceVariant}
  const others = attributes.filter(attribute => !WITH_TEXT.includes(attribute.type ?? ''))
  return (
    <View style={styles.lines}>
      <Text variant="bodyMedium" style={style}>
        <Text testID="asset-description">{makeModel}</Text>
        {makeModel !== '' && type !== '' && ' - '}
        {type !== '' && <Text testID="asset-type">{capitalize(type)}</Text>}
      </Text>
      {location !== '' && (
        <Text variant="bodyMedium" style={style} testID="asset-address">
          {location}
        </Text>
      )}
      {WITH_TEXT.map(kind => {
        const attribute = attributes.findLast(one => one.type === kind)
        return (
          attribute && (
            <View key={kind} style={styles.row}>
              <AttributeTooltip {...attribute} onPress={onPress} />
              <Text variant="bodySmall" style={style} testID={`asset-attribute-label-${kind}`}>
                {attribute.label}
              </Text>
            </View>
          )
        )
      })}
      {others.length > 0 && (
        <View style={styles.row}>
          {others.map((attribute, index) => (
            <AttributeTooltip key={index} {...attribute} onPress={onPress} />
          ))}
        </View>
      )}
    </View>
  )
}

const styles = StyleSheet.create({
  lines: {gap: 4},
  row: {flexDirection: 'row', alignItems: 'center', gap: 8},
})
