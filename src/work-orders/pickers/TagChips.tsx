import type {CompanyTag} from '@/api-types/workOrders'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

import {Tag} from './Tag'

const SHOWN_TAGS = 2

type Props = {
  tags: CompanyTag[]
  /** Without it, the user can see the tags but not change them. */
  onPress?: () => void
}

/** Shows the first tags of a work order in one line. At the end, it says how many more there are, or "Add Tags". */
export function TagChips({tags, onPress}: Props) {
  const styles = useStyles()
  const hiddenTags = tags.length - SHOWN_TAGS
  const last = hiddenTags > 0 ? `+${hiddenTags} more` : onPress && 'Add Tags'
  if (!last && tags.length === 0) return null
  return (
    <Touchable style={styles.line} onPress={onPress} disabled={!onPress} testID="tags">
      {tags.slice(0, SHOWN_TAGS).map(({id, name, color}) => (
        <Tag key={id} value={name} color={color ? {backgroundColor: color} : undefined} />
      ))}
      <Tag value={last} containerStyle={styles.action} textStyle={styles.actionText} />
    </Touchable>
  )
}

const useStyles = surfaceStyles(colors => ({
  line: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    minHeight: MIN_TOUCH_SIZE,
    maxWidth: 480, // without it, a tag would fill a third of a tablet
  },
  action: {backgroundColor: colors.primaryBackground, borderColor: colors.primaryBlue},
  actionText: {color: colors.primaryBlue},
}))
