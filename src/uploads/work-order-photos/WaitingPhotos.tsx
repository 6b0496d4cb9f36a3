import {Text} from 'react-native-paper'

import {ListRow} from '@/components/ListRow'
import {useAppSelector} from '@/store/hooks'
import type {PhotoUpload} from '@/store/photoUploads'

import {describeUploads} from './describeUploads'

/** Returns the work orders with photos that have not arrived yet. Photos of their tasks don't count here. */
export function useWaitingPhotos() {
  const {byId} = useAppSelector(({photoUploads}) => photoUploads)
  const byWorkOrder = new Map<number, PhotoUpload[]>()
  for (const upload of Object.values(byId)) {
    const {workOrderId} = upload.file
    if (upload.status !== 'finished')
      byWorkOrder.set(workOrderId, [...(byWorkOrder.get(workOrderId) ?? []), upload])
  }
  return [...byWorkOrder].map(([workOrderId, uploads]) => ({workOrderId, uploads}))
}

type Props = ReturnType<typeof useWaitingPhotos>[number] & {openWorkOrder?: (workOrderId: number) => void}

/** Tells how the photos of a work order are getting on. A press opens the work order, which lists them. */
export const WaitingPhotos = ({workOrderId, uploads, openWorkOrder}: Props) => (
  <ListRow
    title={`Work Order ${workOrderId}`}
    subtitle={<Text variant="bodyMedium">{describeUploads(uploads, 'Open it to try again.')}</Text>}
    onPress={openWorkOrder && (() => openWorkOrder(workOrderId))}
  />
)
