import {memo, type RefObject} from 'react'
import {StyleSheet, Text, View} from 'react-native'

import {generateWorkOrderPrefix} from '@/activity-feed/feedEvents'
import type {UserRecord} from '@/api-types/people'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {ActivityItem} from './ActivityItem'
import {FileGroup} from './FileGroup'
import {ImageGroup} from './ImageGroup'
import type {LogPhotosHandle} from './LogPhotos'
import {Note} from './Note'
import type {NoteItem, UpdateLogItem} from './updateLog'

export type EditNote = (note: NoteItem, workOrderId: number) => void

type Props = {
  item: UpdateLogItem
  myUser: Partial<UserRecord>
  /** The work order that the row belongs to. */
  workOrderId: number
  photos: RefObject<LogPhotosHandle | null>
  editNote: EditNote
}

/** Shows a row of the log, whatever its type. */
export const UpdateItemWrapper = memo(function UpdateItemWrapper({
  item,
  myUser,
  workOrderId,
  photos,
  editNote,
}: Props) {
  switch (item.type) {
    case 'image':
      return <ImageGroup imageGroup={item} myUser={myUser} workOrderId={workOrderId} photos={photos} />
    case 'file':
      return <FileGroup fileGroup={item} />
    case 'note':
      return <Note update={item} myUser={myUser} editNote={() => editNote(item, workOrderId)} />
    case 'activity':
      return <ActivityItem update={item} />
    case 'header':
      return (
        <ParentWorkOrderHeader
          workOrderId={item.parentWorkOrderId}
          workOrderTypeId={item.parentWorkOrderTypeId}
        />
      )
  }
})

function ParentWorkOrderHeader({
  workOrderId,
  workOrderTypeId,
}: {
  workOrderId: number
  workOrderTypeId?: number
}) {
  const styles = useStyles()
  return (
    <View style={styles.header}>
      <Text style={styles.title} accessibilityRole="header">
        Updates From {generateWorkOrderPrefix(workOrderTypeId)}
        {workOrderId}
      </Text>
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  header: {
    paddingVertical: 12,
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  title: {...typography.textM, ...typography.bold, color: colors.text, textAlign: 'center'},
}))
