import type {ReactNode} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import type {UserRecord} from '@/api-types/people'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'
import {getFullName} from '@/utils/getFullName'
import {formatDate} from '@/utils/LocaleSettings'

type Props = {
  /** The id of the row in the log. */
  id: number | string
  creator?: Partial<UserRecord> | null
  dateCreated: string
  /** What the creator did, for example "Uploaded". */
  userLabelAction?: string
  /** Whether the row has nothing to press. Then screen readers read it as a whole. */
  isPlain?: boolean
  /** Shown beside the name of the creator. */
  action?: ReactNode
  children: ReactNode
}

const DAY: Intl.DateTimeFormatOptions = {month: 'short', day: '2-digit'}
const TIME: Intl.DateTimeFormatOptions = {hour: 'numeric', minute: '2-digit'}

/** The frame of every row in the log. It shows when something happened, what it was, and who did it. */
export function UpdateItem({
  id,
  creator,
  dateCreated,
  userLabelAction = 'Created',
  isPlain = false,
  action,
  children,
}: Props) {
  const styles = useStyles()
  return (
    <View style={styles.row} accessible={isPlain} testID={`update-row-${id}`}>
      <View style={styles.when} accessible={!isPlain}>
        <Text style={styles.day}>{formatDate(dateCreated, DAY)}</Text>
        <Text style={styles.time}>{formatDate(dateCreated, TIME)}</Text>
      </View>
      <View style={styles.bar} />
      <View style={styles.content}>
        {children}
        <View style={styles.footer}>
          <Text numberOfLines={1} style={styles.creator}>
            {userLabelAction} by {getFullName(creator)}
          </Text>
          {action}
        </View>
      </View>
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {
    flexDirection: 'row',
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  when: {width: 70, alignItems: 'flex-end'},
  day: {...typography.textS, ...typography.bold, color: colors.text},
  time: {...typography.textS, color: colors.cvGray700},
  bar: {width: 3, marginHorizontal: 10, borderRadius: 2, backgroundColor: colors.border},
  content: {flex: 1, gap: 6},
  footer: {flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between'},
  creator: {...typography.textS, flexShrink: 1, color: colors.cvGray700},
}))
