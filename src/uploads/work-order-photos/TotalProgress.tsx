import {Text, View} from 'react-native'

import {colors} from '@/ui-kit/colors'
import {Icon} from '@/ui-kit/Icon'
import {ProgressRing} from '@/ui-kit/ProgressRing'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

import {
  calculateFileStatuses,
  getBackgroundColor,
  getCurrentUploadProgress,
  getLabelText,
  getLabelTitle,
  getTintColor,
  type ProgressByFile,
} from './fileStatus'

/** Shows the progress of all files together. */
export function TotalProgress({uploadProgressByFile}: {uploadProgressByFile: ProgressByFile}) {
  const styles = useStyles()
  const statuses = calculateFileStatuses(uploadProgressByFile)
  const fill = getCurrentUploadProgress(uploadProgressByFile)
  return (
    <View style={styles.total}>
      <ProgressRing
        size={200}
        width={15}
        start={225}
        sweep={270}
        fill={fill}
        color={getTintColor(statuses)}
        trackColor={getBackgroundColor(statuses)}
      >
        {statuses.allFilesHaveError ? (
          <Icon name="exclamation-triangle" type="light" size={100} color={colors.$color_primary_red} />
        ) : statuses.allFilesFinished ? (
          <Icon name="check" type="light" size={130} color={colors.$color_primary_green} />
        ) : (
          <Text style={styles.percent}>
            {Math.round(fill)}
            <Text style={styles.sign}>%</Text>
          </Text>
        )}
      </ProgressRing>
      <View accessibilityLiveRegion="polite" collapsable={false}>
        <Text style={styles.title}>{getLabelTitle(statuses)}</Text>
        <Text style={styles.text}>{getLabelText(statuses)}</Text>
      </View>
    </View>
  )
}

const useStyles = surfaceStyles(surface => ({
  total: {alignItems: 'center', padding: 20},
  percent: {color: surface.text, fontSize: 50},
  sign: {fontSize: 24},
  title: {...typography.textXL, ...typography.bold, color: surface.text, textAlign: 'center'},
  text: {...typography.textM, marginTop: 5, color: surface.text, textAlign: 'center'},
}))
