import {Divider, List} from 'react-native-paper'

import {Share} from '@/assets/details/Share'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

const UNKNOWN = '- -'

type Props = {
  title: string
  description?: string | number | null
  /** Makes a line that can be held down to send its value to somebody. */
  shareID?: string
}

/** One fact of a machine. It has its place, known or not. */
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
