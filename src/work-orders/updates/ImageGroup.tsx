import type {RefObject} from 'react'

import type {UserRecord} from '@/api-types/people'

import {Image} from './Image'
import type {LogPhotosHandle} from './LogPhotos'
import {UpdateItem} from './UpdateItem'
import {getPhotoKey, type ImageGroupItem} from './updateLog'

type Props = {
  imageGroup: ImageGroupItem
  myUser: Partial<UserRecord>
  workOrderId: number
  photos: RefObject<LogPhotosHandle | null>
}

/** Shows the photos that one user uploaded at about the same time. */
export function ImageGroup({imageGroup, myUser, workOrderId, photos}: Props) {
  const {creator, date_created, events} = imageGroup
  return (
    <UpdateItem id={imageGroup.id} creator={creator} dateCreated={date_created} userLabelAction="Uploaded">
      {events.map((image, index) => (
        <Image
          key={getPhotoKey(image)}
          image={image}
          myUser={myUser}
          label={`Photo ${index + 1} of ${events.length}`}
          onPress={() => photos.current?.open(events, index, workOrderId)}
          onLongPress={() => photos.current?.offerToDelete(image, workOrderId)}
        />
      ))}
    </UpdateItem>
  )
}
