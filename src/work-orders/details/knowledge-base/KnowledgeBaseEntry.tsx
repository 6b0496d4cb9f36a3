import {memo} from 'react'
import {Text, View} from 'react-native'

import {getWorkOrderTitle} from '@/api/rules/workOrderRules'
import type {KnowledgeBaseEntry as Entry} from '@/api-types/workOrders'
import {Card} from '@/ui-kit/Card'
import {surfaceStyles} from '@/ui-kit/surface'
import {typography} from '@/ui-kit/typography'

type Props = {entry: Entry; onPress: (workOrderId: number) => void}

/** Shows an earlier work order. Its texts are paler if one of them is missing. */
export const KnowledgeBaseEntry = memo(function KnowledgeBaseEntry({entry, onPress}: Props) {
  const styles = useStyles()
  const texts = [
    ['Complaint', entry.complaint],
    ['Cause', entry.cause],
    ['Correction', entry.correction],
  ].map(([title, text]) => ({title, text: text?.trim()}))
  const isWhole = texts.every(({text}) => text)

  return (
    <Card containerStyles={styles.card}>
      <Card.Header
        title={getWorkOrderTitle(entry.work_order_id)}
        rightActionText="View Work Order"
        rightActionOnPress={() => onPress(entry.work_order_id)}
      />
      <View style={styles.body}>
        {texts.map(({title, text}) => (
          <View key={title}>
            <Text style={[styles.title, !isWhole && styles.pale]}>{title}:</Text>
            <Text style={[styles.text, !isWhole && styles.pale]}>{text || 'N/A'}</Text>
          </View>
        ))}
      </View>
    </Card>
  )
})

const useStyles = surfaceStyles(colors => ({
  card: {marginVertical: 8},
  body: {gap: 12, padding: 15},
  title: {...typography.textXS, ...typography.bold, color: colors.cvGray800, textTransform: 'uppercase'},
  text: {...typography.textS, color: colors.text},
  pale: {color: colors.cvGray700},
}))
