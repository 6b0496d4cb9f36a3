import {ActivityIndicator, View} from 'react-native'

import {Icon} from '@/components/Icon'
import {darkTheme} from '@/ui-kit/theme/themes'
import {useAppTheme} from '@/ui-kit/theme/useAppTheme'

import type {WorkOrderPhotoUploadStatus} from '../uploadRules'

const SIZE = 30

const LOOKS = {
  pending: {glyph: 'ri-file-upload-line', color: 'primary', label: 'Waiting'},
  uploading: {glyph: undefined, color: 'primary', label: 'Uploading'},
  failed: {glyph: 'ri-alert-line', color: 'error', label: 'Failed'},
  success: {glyph: 'ri-check-line', color: 'success', label: 'Uploaded'},
} as const

type Props = {
  status: WorkOrderPhotoUploadStatus
  /** The icon is on a darkened photo, so it needs the colours of the dark theme. */
  isOnPhoto?: boolean
}

/** Shows the status of one photo's upload, or of all uploads together. */
export function WorkOrderUploadsStatusIcon({status, isOnPhoto}: Props) {
  const theme = useAppTheme()
  const {glyph, label, ...look} = LOOKS[status]
  const color = (isOnPhoto ? darkTheme : theme).colors[look.color]
  return (
    <View
      style={{width: SIZE, height: SIZE, justifyContent: 'center'}}
      testID={`work-order-uploads-status-icon-${status}`}
      accessible
      accessibilityRole="image"
      accessibilityLabel={label}
    >
      {glyph ? (
        <Icon name={glyph} size={SIZE} color={color} />
      ) : (
        <ActivityIndicator color={color} aria-hidden />
      )}
    </View>
  )
}
