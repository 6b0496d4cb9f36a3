import {useState} from 'react'
import {StyleSheet, View} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {Button} from '@/ui-kit/Button'
import type {IconName} from '@/ui-kit/Icon'
import {surfaceStyles} from '@/ui-kit/surface'

import {workOrdersCameraMap} from '../photoFiles'
import type {PhotoSource} from '../showStorageFullDialog'
import {usePhotoPicker} from '../usePhotoPicker'
import {PhotosUnderWay} from './PhotosUnderWay'
import {useWorkOrderUploads} from './useWorkOrderUploads'

type Props = {workOrderId: number; workOrderTypeId?: number}

const MOST_PHOTOS = 99
const LOG_AS = {
  camera: 'Work Orders Photo Panel Open Camera Error',
  library: 'Work Orders Photo Panel Open Picker Error',
}

/** Buttons that add photos to a work order, from the camera or the library. The upload starts at once. */
export function PhotoButtonPanel({workOrderId, workOrderTypeId}: Props) {
  const styles = useStyles()
  const pick = usePhotoPicker(LOG_AS)
  const {uploadFiles} = useWorkOrderUploads({workOrderId})
  const [isListShown, setIsListShown] = useState(false)
  const events = getWorkOrderTypeEvents(workOrderTypeId)

  const addFrom = async (source: PhotoSource) => {
    const sendTouch = source === 'camera' ? events.touchCamera : events.touchPhotos
    sendTouch({workorder_id: workOrderId})
    const photos = await pick(source, {limit: MOST_PHOTOS, place: {workOrderId}})
    if (photos.length === 0) return
    void uploadFiles(photos.map(workOrdersCameraMap), source)
    setIsListShown(true)
  }

  const sourceButton = (source: PhotoSource, title: string, icon: IconName) => (
    <Button
      title={title}
      leftIcon={icon}
      buttonType="link"
      containerStyle={styles.button}
      onPress={() => addFrom(source)}
    />
  )

  return (
    <>
      <View style={styles.panel}>
        {sourceButton('camera', 'Camera', 'camera')}
        <View style={styles.divider} />
        {sourceButton('library', 'Photos', 'images')}
      </View>
      <PhotosUnderWay workOrderId={workOrderId} isListShown={isListShown} setIsListShown={setIsListShown} />
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  panel: {
    flexDirection: 'row',
    alignItems: 'center',
    borderBottomWidth: StyleSheet.hairlineWidth,
    borderBottomColor: colors.border,
  },
  button: {flex: 1},
  divider: {
    width: StyleSheet.hairlineWidth,
    alignSelf: 'stretch',
    marginVertical: 8,
    backgroundColor: colors.border,
  },
}))
