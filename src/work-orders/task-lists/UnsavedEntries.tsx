import {Text, View} from 'react-native'

import {getUnsaved} from '@/api/taskEntryRules'
import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {askToDiscard} from '@/components/askToDiscard'
import {useNetworkStatus} from '@/components/useNetworkStatus'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {removeTaskEntry} from '@/store/taskEntries'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

type Props = {
  workOrder: Parameters<typeof getUnsaved>[1]
  /** Above what was written for a task that can't be opened any more. */
  title: string
  onPressTask?: (task: WorkOrderTaskItem) => void
}

/** What was entered for the tasks of a work order and is not on the server. A refused text leads back to its task. */
export function UnsavedEntries({workOrder, title, onPressTask}: Props) {
  const entries = useAppSelector(({taskEntries}) => taskEntries.byKey)
  const {delayed, refused} = getUnsaved(entries, workOrder)
  const count = delayed.length
  return (
    <>
      {count > 0 && (
        <Unsaved
          keys={delayed.map(({key}) => key)}
          title={`${count === 1 ? '1 answer is' : `${count} answers are`} not sent yet. ${delayed[0].reason}`}
          isQuiet
        />
      )}
      {refused.map(({key, item, patch}) =>
        item ? (
          <Unsaved
            key={key}
            keys={[key]}
            title={`What you entered for “${item.display_name}” is not saved yet. Open it to try again.`}
            onPress={() => onPressTask?.(item)}
          />
        ) : (
          <Unsaved key={key} keys={[key]} title={title} typed={patch.text ?? patch.note} />
        ),
      )}
    </>
  )
}

type UnsavedProps = {
  keys: string[]
  title: string
  typed?: string | null
  /** It only waits for a signal, and needs no decision until there is one. */
  isQuiet?: boolean
  onPress?: () => void
}

function Unsaved({keys, title, typed, isQuiet, onPress}: UnsavedProps) {
  const styles = useStyles()
  const dispatch = useAppDispatch()
  const {isOffline} = useNetworkStatus()
  const discard = async () => {
    const what = keys.length > 1 ? `these ${keys.length} answers` : typed ? 'this text' : 'this answer'
    if (await askToDiscard(`Discard ${what}?`)) for (const key of keys) dispatch(removeTaskEntry(key))
  }
  const text = <Text style={[styles.text, isQuiet && styles.quiet]}>{title}</Text>
  return (
    <View style={styles.row} accessibilityLiveRegion="polite">
      {onPress ? (
        <Touchable style={styles.link} onPress={onPress}>
          {text}
        </Touchable>
      ) : (
        text
      )}
      {typed && (
        <Text style={styles.typed} selectable>
          {typed}
        </Text>
      )}
      {!(isQuiet && isOffline) && (
        <Touchable style={styles.discard} onPress={() => void discard()}>
          <Text style={styles.discardText}>Discard</Text>
        </Touchable>
      )}
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {paddingHorizontal: 15, paddingVertical: 8},
  text: {...typography.textS, color: colors.negative},
  quiet: {color: colors.text},
  typed: {...typography.textS, paddingTop: 4, color: colors.text},
  link: {minHeight: 44, justifyContent: 'center'},
  discard: {alignSelf: 'flex-start', minHeight: 44, justifyContent: 'center'},
  discardText: {...typography.textS, color: colors.primaryBlue},
}))
