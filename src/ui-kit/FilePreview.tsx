import {Text, View} from 'react-native'

import {Card} from './Card'
import {Icon, type IconName} from './Icon'
import {normalizeText} from './normalizeText'
import {surfaceStyles, useSurface} from './surface'
import {Touchable} from './Touchable'

/** The icon for each kind of file. */
export const FILE_ICONS = {
  DOC: 'file-word',
  DOCX: 'file-word',
  FILE: 'file',
  IMG: 'file-image',
  PDF: 'file-pdf',
  XLS: 'file-excel',
  XLSX: 'file-excel',
  ZIP: 'file-archive',
} satisfies Record<string, IconName>
export type FileType = keyof typeof FILE_ICONS

type Props = {
  fileName?: string
  fileInfo?: string
  iconType?: FileType | (string & {})
  iconOverride?: IconName | (string & {})
  onPress?: () => void
}

/** Shows a file as a row. A file that can be pressed has a download icon. */
export function FilePreview({fileName, fileInfo = 'FILE', iconType = 'FILE', iconOverride, onPress}: Props) {
  const styles = useStyles()
  const colors = useSurface()
  const icon = (iconType && (iconOverride || FILE_ICONS[iconType as FileType])) || 'file'
  const card = (
    <Card cardContainerStyles={{shadowOpacity: 0}}>
      <View style={styles.row}>
        <Icon
          name={icon}
          type="solid"
          size={45}
          color={colors.cvGray700}
          containerStyle={{marginRight: 10}}
        />
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.name}>
            {fileName}
          </Text>
          <Text numberOfLines={1} style={styles.info}>
            {fileInfo}
          </Text>
        </View>
        <View style={{marginRight: 10}}>
          {onPress && <Icon name="cloud-download" type="solid" size={30} color={colors.cvGray700} />}
        </View>
      </View>
    </Card>
  )
  return (
    <View style={styles.container}>
      {onPress ? (
        <Touchable onPress={onPress} accessibilityLabel={`Download ${fileName}`}>
          {card}
        </Touchable>
      ) : (
        card
      )}
    </View>
  )
}

const useStyles = surfaceStyles(colors => ({
  container: {width: '100%', padding: 5},
  row: {flexDirection: 'row', alignItems: 'center', justifyContent: 'center', margin: 10},
  texts: {flex: 1, justifyContent: 'center', padding: 3},
  name: {color: colors.title, fontSize: normalizeText(13), fontWeight: '600'},
  info: {color: colors.title, fontSize: normalizeText(10), fontWeight: '300', marginTop: 3},
}))
