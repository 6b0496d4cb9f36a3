import {Text} from 'react-native'

import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {describeUploads} from './describeUploads'
import {UploadList} from './UploadList'
import {useWorkOrderUploads} from './useWorkOrderUploads'

type Props = {workOrderId: number; isListShown: boolean; setIsListShown: (isShown: boolean) => void}

/** Tells how the uploads of a work order's photos are going. A press opens the list of them. */
export function PhotosUnderWay({workOrderId, isListShown, setIsListShown}: Props) {
  const styles = useStyles()
  const {uploads} = useWorkOrderUploads({workOrderId})
  const hasFailed = uploads.some(({status}) => status === 'error')
  return (
    <>
      {uploads.length > 0 && (
        <Touchable style={styles.row} onPress={() => setIsListShown(true)}>
          <Text style={[styles.text, hasFailed && styles.failed]}>
            {describeUploads(uploads, 'Press here to try again.')}
          </Text>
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
