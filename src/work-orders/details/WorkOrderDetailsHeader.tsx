import {getFormattedDate} from '@/api/rules/workOrderRules'
import {ScreenHeader} from '@/components/ScreenHeader'

type Props = {
  navigation: {goBack: () => void}
  title: string
  dateCompleted?: string | null
  /** Starts the completion. Absent if there is nothing to complete. */
  nextAction?: () => void
}

export const WorkOrderDetailsHeader = ({navigation, title, dateCompleted, nextAction}: Props) => (
  <ScreenHeader
    title={title}
    subtitle={dateCompleted ? `Closed on ${getFormattedDate(dateCompleted)}` : undefined}
    navigation={navigation}
    action={nextAction && {title: 'Complete', onPress: nextAction}}
  />
)
