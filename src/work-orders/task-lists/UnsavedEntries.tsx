import {Text, View} from 'react-native'

import {getUnsaved} from '@/api/rules/taskEntryRules'
import {retryPresses} from '@/api/thunks/answerQueue'
import {refetch} from '@/api/thunks/workOrders'
import type {WorkOrderTaskItem} from '@/api-types/workOrders'
import {askToConfirm} from '@/components/askToConfirm'
import {useNetworkStatus} from '@/components/useNetworkStatus'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {removeTaskEntry} from '@/store/taskEntries'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {KEEPS_TRYING} from './SaveStatus'

type Props = {
  workOrder: Parameters<typeof getUnsaved>[1]
  /** Stands above a text that was written for a task that doesn't exist any more. */
  title: string
  onPressTask?: (task: WorkOrderTaskItem) => void
}

/**
 * Shows what the user has entered for the tasks of a work order, but the server doesn't have. A press on a
 * refused text opens its task.
 */
export function UnsavedEntries({workOrder, title, onPressTask}: Props) {
  const dispatch = useAppDispatch()
  const {isOffline} = useNetworkStatus()
  const entries = useAppSelector(({taskEntries}) => taskEntries.byKey)
  const {delayed, refusedPresses, refusedTexts} = getUnsaved(entries, workOrder)
  return (
    <>
      {delayed.length > 0 && (
        <Unsaved
          entries={delayed}
          title={`${countAnswers(delayed)} not sent yet. ${delayed[0].reason ?? KEEPS_TRYING}`}
          isQuiet
          // Without a connection, there is no reason to discard answers yet. Answers that are
          // being sent can't be stopped.
          mayDiscard={!isOffline && delayed.every(({status}) => status === 'entered')}
        />
      )}
      {refusedPresses.length > 0 && (
        <Unsaved
          entries={refusedPresses}
          title={`${countAnswers(refusedPresses)} not saved: ${nameTasks(refusedPresses)}. ${refusedPresses[0].reason}`}
          tryAgain={
            refusedPresses.some(({item}) => item) ? () => dispatch(retryPresses(refusedPresses)) : undefined
          }
        />
      )}
      {refusedTexts.map(entry => {
        const {key, item, patch} = entry
        return item ? (
          <Unsaved
            key={key}
            entries={[entry]}
            title={`What you entered for “${item.display_name}” is not saved yet. Open it to try again.`}
            onPress={() => onPressTask?.(item)}
          />
        ) : (
          <Unsaved key={key} entries={[entry]} title={title} typed={patch.text ?? patch.note} />
        )
      })}
    </>
  )
}

type Entries = ReturnType<typeof getUnsaved>['delayed']

const countAnswers = ({length}: Entries) => (length === 1 ? '1 answer is' : `${length} answers are`)

const MOST_NAMED = 3

function nameTasks(entries: Entries) {
  const names = entries.map(({item}) => (item ? `“${item.display_name}”` : 'a task that is gone'))
  const more = names.splice(MOST_NAMED).length
  return names.join(', ') + (more > 0 ? ` and ${more} more` : '')
}

type UnsavedProps = {
  entries: Entries
  title: string
  typed?: string | null
  isQuiet?: boolean
  mayDiscard?: boolean
  tryAgain?: () => void
  onPress?: () => void
}

function Unsaved({entries, title, typed, isQuiet, mayDiscard = true, tryAgain, onPress}: UnsavedProps) {
  const styles = useStyles()
  const dispatch = useAppDispatch()
  const discard = async () => {
    const {length} = entries
    const what = length > 1 ? `these ${length} answers` : typed ? 'this text' : 'this answer'
    if (!(await askToConfirm(`Discard ${what}?`, 'What you have entered will be lost.', 'Discard'))) return
    for (const {key} of entries) dispatch(removeTaskEntry(key))
    // An earlier try may have reached the server, so load what it holds.
    refetch(dispatch, entries[0].workOrderId)
  }
  const text = <Text style={[styles.text, isQuiet && styles.quiet]}>{title}</Text>
  return (
    <View style={styles.row} accessibilityLiveRegion="polite" collapsable={false}>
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
      <View style={styles.ways}>
        {tryAgain && <Way label="Try again" onPress={tryAgain} />}
        {mayDiscard && <Way label="Discard" onPress={() => void discard()} />}
      </View>
    </View>
  )
}

function Way({label, onPress}: {label: string; onPress: () => void}) {
  const styles = useStyles()
  return (
    <Touchable style={styles.link} onPress={onPress}>
      <Text style={styles.wayText}>{label}</Text>
    </Touchable>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {paddingHorizontal: 15, paddingVertical: 8},
  text: {...typography.textS, color: colors.negative},
  quiet: {color: colors.text},
  typed: {...typography.textS, paddingTop: 4, color: colors.text},
  link: {minHeight: 44, justifyContent: 'center'},
  ways: {flexDirection: 'row', columnGap: 24},
  wayText: {...typography.textS, color: colors.primaryBlue},
}))
