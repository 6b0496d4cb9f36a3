import {StyleSheet, Text, View} from 'react-native'

import type {WorkOrderFile} from '@/api-types/workOrders'
import type {FileType} from '@/ui-kit/FilePreview'
import {Icon, type IconName} from '@/ui-kit/Icon'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'
import {openUrl} from '@/utils/openUrl'

import {getFilePreviewProps, getIcon} from './fileTypes'
import {UpdateItem} from './UpdateItem'
import type {FileGroupItem} from './updateLog'

/** Shows the files that one user uploaded at about the same time, without photos. */
export const FileGroup = ({fileGroup}: {fileGroup: FileGroupItem}) => (
  <UpdateItem
    id={fileGroup.id}
    creator={fileGroup.creator}
    dateCreated={fileGroup.date_created}
    userLabelAction="Uploaded"
  >
    <View style={styles.files}>
      {fileGroup.events.map(file => (
        <File key={file.id} file={file} />
      ))}
    </View>
  </UpdateItem>
)

const FOLDER = 'work_order_files/'

/** Shows a file under the name that the user gave it. Its type comes from the name of the stored file. */
function File({file: {url, fileUrl, metadata}}: {file: WorkOrderFile}) {
  const {fileInfo, iconType} = getFilePreviewProps(url?.split(FOLDER)[1] ?? '')
  return (
    <FilePreview
      fileName={metadata?.original_filename ?? 'File'}
      fileInfo={fileInfo}
      iconType={iconType}
      url={fileUrl}
    />
  )
}

type FilePreviewProps = {
  fileName: string
  fileInfo?: string
  iconType?: FileType
  iconOverride?: IconName
  url?: string
}

function FilePreview({fileName, fileInfo = 'FILE', iconType, iconOverride, url}: FilePreviewProps) {
  const colors = useStyles()
  const tile = (
    <>
      <Icon name={getIcon(iconType, iconOverride)} type="light" size={35} color={colors.icon.color} />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={[colors.name, url ? colors.link : undefined]}>
          {fileName}
        </Text>
        <Text numberOfLines={1} style={colors.info}>
          {fileInfo}
        </Text>
      </View>
    </>
  )
  if (!url) return <View style={styles.file}>{tile}</View>
  return (
    <Touchable style={styles.file} onPress={() => openUrl(url)} accessibilityRole="link">
      {tile}
    </Touchable>
  )
}

const styles = StyleSheet.create({
  files: {flexDirection: 'row', flexWrap: 'wrap', gap: 8},
  // Three files fit in a row, if there is enough room for their names.
  file: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 4,
    flexBasis: '30%',
    minWidth: 150,
    flexGrow: 1,
    minHeight: MIN_TOUCH_SIZE,
  },
  texts: {flex: 1},
})

const useStyles = surfaceStyles(colors => ({
  icon: {color: colors.cvGray700},
  name: {color: colors.text, fontSize: 13, fontWeight: '500'},
  link: {color: colors.primaryBlue},
  info: {color: colors.cvGray700, fontSize: 10},
}))
