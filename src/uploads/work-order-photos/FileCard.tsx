import {Text, View} from 'react-native'

import type {FileStatus} from '@/store/photoUploads'
import {ProgressRing} from '@/ui-kit/ProgressRing'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import type {WorkOrderUploadFile} from '../photoFiles'
import {CenterProgress} from './CenterProgress'
import {formatBytes, formatType, getProgressBackgroundColor, getProgressColor} from './fileStatus'

type Props = {
  file: WorkOrderUploadFile
  openPreview: () => void
  progress?: number
  status?: FileStatus
  /** Why the server has refused the file. */
  reason?: string
}

/** Shows one file in the list of uploads. */
export function FileCard({file, openPreview, progress = 0, status, reason}: Props) {
  const styles = useStyles()
  return (
    <Touchable style={styles.card} onPress={openPreview}>
      <ProgressRing
        size={55}
        width={5}
        fill={progress}
        color={getProgressColor(status)}
        trackColor={getProgressBackgroundColor(status)}
      >
        <CenterProgress file={file} fill={progress} status={status} />
      </ProgressRing>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {file.name}
        </Text>
        <Text style={styles.details}>
          {formatType(file.type)} / {formatBytes(file.size)}
        </Text>
        {reason && <Text style={styles.reason}>{reason}</Text>}
      </View>
    </Touchable>
  )
}

const useStyles = surfaceStyles(colors => ({
  card: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 15,
    padding: 10,
    borderWidth: 1,
    borderRadius: 8,
    borderColor: colors.border,
    backgroundColor: colors.primaryBackground,
    boxShadow: '0 1px 4px rgba(0, 0, 0, 0.1)',
  },
  texts: {flex: 1},
  name: {...typography.textM, color: colors.text},
  details: {...typography.textS, color: colors.cvGray700},
  reason: {...typography.textS, color: colors.negative},
}))
