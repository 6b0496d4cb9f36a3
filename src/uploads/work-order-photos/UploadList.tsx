import {useState} from 'react'
import {ScrollView, StyleSheet, View} from 'react-native'

import {askToDiscard} from '@/components/askToDiscard'
import {ImageViewer} from '@/components/ImageViewer'
import {Button} from '@/ui-kit/Button'
import {Header} from '@/ui-kit/Header'
import {Modal} from '@/ui-kit/Modal'

import {FileCard} from './FileCard'
import {TotalProgress} from './TotalProgress'
import {useWorkOrderUploads} from './useWorkOrderUploads'

type Props = {isVisible: boolean; onCancel: () => void; workOrderId: number}

/** The photos on their way to a work order. They go on when this is closed. */
export function UploadList({isVisible, onCancel, workOrderId}: Props) {
  const {uploads, uploadFiles, discard} = useWorkOrderUploads({workOrderId})
  const [imageToPreviewIndex, setImageToPreviewIndex] = useState<number>()

  const failed = uploads.filter(({status}) => status === 'error').map(({file}) => file)
  const hasEnded = uploads.every(({status}) => status === 'error' || status === 'finished')
  const discardFailed = async () => {
    if (await askToDiscard('Discard the photos that were not uploaded?')) discard(failed)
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
          uploadProgressByFile={Object.fromEntries(uploads.map(upload => [upload.file.uri, upload]))}
        />
        {failed.length > 0 && hasEnded && (
          <View style={styles.ways}>
            <Button
              title="Discard"
              buttonType="negative"
              outline
              containerStyle={styles.way}
              onPress={discardFailed}
            />
            <Button title="Try Again" containerStyle={styles.way} onPress={() => uploadFiles(failed)} />
          </View>
        )}
        <View style={styles.cards}>
          {uploads.map(({file, progress, status}, index) => (
            <FileCard
              key={file.uri}
              file={file}
              progress={progress}
              status={status}
              openPreview={() => setImageToPreviewIndex(index)}
            />
          ))}
        </View>
      </ScrollView>
      <ImageViewer
        uris={uploads.map(({file}) => file.uri)}
        openIndex={imageToPreviewIndex}
        onClose={() => setImageToPreviewIndex(undefined)}
        counter="of"
      />
    </Modal>
  )
}

const styles = StyleSheet.create({
  ways: {flexDirection: 'row', gap: 10, paddingHorizontal: 15, paddingBottom: 10},
  way: {flex: 1},
  cards: {gap: 10, padding: 15, paddingTop: 5},
})
