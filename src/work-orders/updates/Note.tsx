import {Pressable} from 'react-native'

import type {UserRecord} from '@/api-types/people'
import {Autolink} from '@/components/Autolink'
import {Icon} from '@/ui-kit/Icon'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {UpdateItem} from './UpdateItem'
import type {NoteItem} from './updateLog'

type Props = {update: NoteItem; myUser: Partial<UserRecord>; editNote: () => void}

/** Shows a note. Only the user who wrote it can change it. */
export function Note({update, myUser, editNote}: Props) {
  const styles = useStyles()
  const {creator, date_created, note} = update
  const isOwn = creator?.user_id === myUser.user_id

  const row = (
    <UpdateItem
      id={update.id}
      creator={creator}
      dateCreated={date_created}
      userLabelAction="Entered"
      action={
        isOwn && (
          <Icon
            name="pencil-alt"
            color={styles.icon.color}
            onPress={editNote}
            accessibilityLabel="Edit note"
          />
        )
      }
    >
      <Autolink text={note} style={styles.text} />
    </UpdateItem>
  )
  // A long press edits the note, too. The icon is for users who can't press for long.
  return isOwn ? (
    <Pressable onLongPress={editNote} accessible={false} focusable={false}>
      {row}
    </Pressable>
  ) : (
    row
  )
}

const useStyles = surfaceStyles(colors => ({
  text: {...typography.textM, color: colors.text},
  icon: {color: colors.cvGray700},
}))
