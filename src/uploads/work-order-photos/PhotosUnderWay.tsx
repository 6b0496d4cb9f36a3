import {Text} from 'react-native'

import type {PhotoUpload} from '@/store/photoUploads'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {UploadList} from './UploadList'
import {useWorkOrderUploads} from './useWorkOrderUploads'

type Props = {workOrderId: number; isListShown: boolean; setIsListShown: (isShown: boolean) => void}

function describe(uploads: PhotoUpload[]) {
  const failed = uploads.filter(({status}) => status === 'error')
  if (failed.length > 0) {
    const next = failed.some(({isRefused}) => isRefused) ? 'Press here to try again.' : 'Ambrel keeps trying.'
    return `${failed.length} of your photos could not be uploaded. ${next}`
  }
  const haveArrived = uploads.every(({status}) => status === 'finished')
  return haveArrived
    ? 'Your photos are uploaded. They will be shown here soon.'
    : 'Your photos are being uploaded.'
}

/** Tells how the uploads of a work order's photos are going. A press opens the list of them. */
export function PhotosUnderWay({workOrderId, isListShown, setIsListShown}: Props) {
  const styles = useStyles()
  const {uploads} = useWorkOrderUploads({workOrderId})
  const hasFailed = uploads.some(({status}) => status === 'error')
  return (
    <>
      {uploads.length > 0 && (
        <Touchable style={styles.row} onPress={() => setIsListShown(true)}>
          <Text style={[styles.text, hasFailed && styles.failed]}>{describe(uploads)}</Text>
        </Touchable>
      )}
      <UploadList
        isVisible={isListShown && uploads.length > 0}
        onCancel={() => setIsListShown(false)}
        workOrderId={workOrderId}
      />
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {minHeight: MIN_TOUCH_SIZE, justifyContent: 'center', paddingHorizontal: 15, paddingVertical: 8},
  text: {...typography.textS, color: colors.primaryBlue},
  failed: {color: colors.negative},
}))
