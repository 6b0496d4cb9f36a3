import {useState} from 'react'
import {ScrollView, StyleSheet, Text} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import type {WorkOrder} from '@/api-types/workOrders'
import {Markdown} from '@/components/Markdown'
import {Modal} from '@/ui-kit/Modal'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {MIN_TOUCH_SIZE, Touchable} from '@/ui-kit/Touchable'

type Props = {
  workOrder: WorkOrder
  /** In Markdown. */
  text: string
}

/** A row that opens the company's instructions for its mechanics. */
export function CompanyServiceDocumentation({workOrder, text}: Props) {
  const styles = useStyles()
  const [isOpen, setIsOpen] = useState(false)
  const open = () => {
    const {id, work_order_type_id} = workOrder
    getWorkOrderTypeEvents(work_order_type_id).touchCompanyServiceDocumentation({workorder_id: id})
    setIsOpen(true)
  }
  return (
    <>
      <Touchable style={styles.row} onPress={open}>
        <Text style={styles.text}>Company Service Documentation</Text>
      </Touchable>
      <Modal
        title="Service Documentation"
        isVisible={isOpen}
        close={() => setIsOpen(false)}
        roundedEdges={false}
      >
        <ScrollView contentContainerStyle={styles.documentation}>
          <Markdown text={text} />
        </ScrollView>
      </Modal>
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  row: {
    alignItems: 'center',
    justifyContent: 'center',
    minHeight: MIN_TOUCH_SIZE,
    borderTopWidth: StyleSheet.hairlineWidth,
    borderTopColor: colors.border,
  },
  text: {color: colors.primaryBlue, fontSize: normalizeText(12)},
  documentation: {padding: 15},
}))
