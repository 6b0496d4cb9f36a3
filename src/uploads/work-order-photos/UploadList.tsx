import {useState} from 'react'
import {ScrollView, Text, View} from 'react-native'

import {askToConfirm} from '@/components/askToConfirm'
import {ImageViewer} from '@/components/ImageViewer'
import {useOneAtATime} from '@/components/useOneAtATime'
import {Button} from '@/ui-kit/Button'
import {Header} from '@/ui-kit/Header'
import {Modal} from '@/ui-kit/Modal'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {FileCard} from './FileCard'
import {TotalProgress} from './TotalProgress'
import {useWorkOrderUploads} from './useWorkOrderUploads'

type Props = {isVisible: boolean; onCancel: () => void; workOrderId: number}

/** The list of photos that are being uploaded to a work order. The uploads continue when the list is closed. */
export function UploadList({isVisible, onCancel, workOrderId}: Props) {
  const styles = useStyles()
  const {uploads, retryUploads, discardUploads} = useWorkOrderUploads({workOrderId})
  const {run} = useOneAtATime()
  const [imageToPreviewIndex, setImageToPreviewIndex] = useState<number>()

  const failed = uploads.filter(({status}) => status === 'error')
  const goesOn = uploads.some(({status, isRefused}) => status !== 'finished' && !isRefused)
  const hasEnded = uploads.every(({status}) => status === 'error' || status === 'finished')
  const askAndDiscard = async () => {
    const question = 'Discard the photos that were not uploaded?'
    // The app may send these photos again while the question is open. They are discarded all the same.
    if (await askToConfirm(question, 'Photos taken in Ambrel will be lost.', 'Discard'))
      await discardUploads(failed)
  }

  return (
    <Modal
      isVisible={isVisible}
      close={onCancel}
      accessibilityLabel="Photo uploads"
      roundedEdges={false}
      headerComponent={<Header title="Photos" rightActionTitle="Cancel" rightActionOnPress={onCancel} />}
    >
      <ScrollView>
        <TotalProgress
          uploadProgressByFile={Object.fromEntries(uploads.map(upload => [upload.image.id, upload]))}
        />
        {goesOn && (
          <Text style={styles.hint}>
            You can close this list. Ambrel {hasEnded ? 'keeps trying' : 'keeps uploading'}.
          </Text>
        )}
        {failed.length > 0 && hasEnded && (
          <View style={styles.ways}>
            <Button
              title="Discard"
              buttonType="negative"
              outline
              containerStyle={styles.way}
              onPress={() => run(askAndDiscard)}
            />
            <Button title="Try Again" containerStyle={styles.way} onPress={() => retryUploads(failed)} />
          </View>
        )}
        <View style={styles.cards}>
          {uploads.map(({image, progress, status, reason}, index) => (
            <FileCard
              key={image.id}
              file={image}
              progress={progress}
              status={status}
              reason={reason}
              openPreview={() => setImageToPreviewIndex(index)}
            />
          ))}
        </View>
      </ScrollView>
      <ImageViewer
        uris={uploads.map(({image}) => image.uri)}
        openIndex={imageToPreviewIndex}
        onClose={() => setImageToPreviewIndex(undefined)}
        counter="of"
      />
    </Modal>
  )
}

const useStyles = surfaceStyles(colors => ({
  hint: {
    ...typography.textS,
    paddingHorizontal: 15,
    paddingBottom: 15,
    color: colors.cvGray700,
    textAlign: 'center',
  },
  ways: {flexDirection: 'row', gap: 10, paddingHorizontal: 15, paddingBottom: 10},
  way: {flex: 1},
  cards: {gap: 10, padding: 15, paddingTop: 5},
}))
