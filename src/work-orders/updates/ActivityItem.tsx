import {Text} from 'react-native'

import {processActionItem} from '@/activity-feed/processActionItem'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {Tag} from '../pickers/Tag'
import {UpdateItem} from './UpdateItem'
import type {ActivityItemRecord} from './updateLog'

/** Shows a change of the work order in the log. */
export function ActivityItem({update}: {update: ActivityItemRecord}) {
  const styles = useStyles()
  return (
    <UpdateItem
      id={update.id}
      creator={update.creator}
      dateCreated={update.date_created}
      userLabelAction="Changed"
      isPlain
    >
      <Text style={styles.text}>{processActionItem(update.action, {Tag: ActivityTag})}</Text>
    </UpdateItem>
  )
}

/** A tag within a text. */
const ActivityTag = ({color, name}: {color?: string; id?: number; name?: string}) => (
  <Tag
    value={name}
    color={{backgroundColor: color}}
    containerStyle={{minHeight: 22}}
    wrapperStyle={{width: 'auto'}}
  />
)

const useStyles = surfaceStyles(colors => ({text: {...typography.textM, color: colors.text}}))
