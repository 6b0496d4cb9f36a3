import {memo} from 'react'
import {ScrollView, type StyleProp, StyleSheet, Text, type ViewStyle} from 'react-native'

import type {CompanyTag} from '@/api-types/workOrders'
import {colors} from '@/ui-kit/colors'
import {useSurface} from '@/ui-kit/surface'

import {Tag} from './Tag'

type Props = {
  tags?: CompanyTag[]
  /** Shows "No Tags Assigned" if there are no tags. */
  showEmpty?: boolean
  style?: StyleProp<ViewStyle>
  onTagPress?: (tag: CompanyTag) => void
}

const NO_TAGS: CompanyTag[] = []

/** Tags in one line, which scrolls if there are many. */
export const TagGroup = memo(function TagGroup({tags = NO_TAGS, showEmpty = true, style, onTagPress}: Props) {
  const {subtitle} = useSurface()
  if (tags.length === 0)
    return showEmpty ? <Text style={[styles.noTags, {color: subtitle}]}>No Tags Assigned</Text> : null
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} style={style}>
      {tags.map(tag => (
        <Tag
          key={tag.id}
          value={tag.name}
          color={tag.color ? {backgroundColor: tag.color} : undefined}
          textStyle={styles.text}
          wrapperStyle={styles.tag}
          onPress={onTagPress && (() => onTagPress(tag))}
        />
      ))}
    </ScrollView>
  )
})

export default TagGroup

const styles = StyleSheet.create({
  noTags: {textAlign: 'center'},
  tag: {marginHorizontal: 3, maxWidth: 180}, // a longer name would not fit on the screen
  text: {color: colors.white},
})
