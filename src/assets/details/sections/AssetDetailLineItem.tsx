import {Divider, List} from 'react-native-paper'

import {Share} from '@/assets/details/Share'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

const UNKNOWN = '- -'

type Props = {
  title: string
  description?: string | number | null
  /** With this test id, a long press on the line shares its value. */
  shareID?: string
}

/** A line with one fact about a machine. If the fact is unknown, the line shows "- -". */
export function AssetDetailLineItem({title, description, shareID}: Props) {
  const {colors, fonts} = useAppTheme()
  const line = (
    <List.Item
      title={title}
      titleStyle={fonts.bodyLarge}
      description={description || UNKNOWN}
      descriptionNumberOfLines={0}
      style={{backgroundColor: colors.background}}
      testID={`asset-detail-line-item-${title}`}
    />
  )
  return (
    <>
      {shareID && description ? (
        <Share content={String(description)} accessibilityLabel={`${title}: ${description}`} testID={shareID}>
          {line}
        </Share>
      ) : (
        line
      )}
      <Divider />
    </>
  )
}
