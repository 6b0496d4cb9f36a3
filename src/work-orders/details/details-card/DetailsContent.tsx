import {StyleSheet, View} from 'react-native'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import {useCompanyServiceDocumentation} from '@/api/queries/company'
import {getWorkOrderTitle} from '@/api/rules/workOrderRules'
import {assignMyself} from '@/api/thunks/assignMyself'
import {ORIGINATOR_TYPE_ID} from '@/api-types/ids'
import type {WorkOrder} from '@/api-types/workOrders'
import {Autolink} from '@/components/Autolink'
import {openWorkOrder} from '@/components/openWorkOrder'
import {useLaunchDarklyContext} from '@/flags/LaunchDarklyProvider'
import {useAppDispatch, useAppSelector} from '@/store/hooks'
import {displayToast} from '@/store/toast'
import {normalizeText} from '@/ui-kit/normalizeText'
import {surfaceStyles} from '@/ui-kit/surface'
import {getFullName} from '@/utils/getFullName'

import {PunchCard} from '../../time/PunchCard'
import type {DetailsNavigation} from '../routes'
import {Assigned} from './Assigned'
import {Branch} from './Branch'
import {CompanyServiceDocumentation} from './CompanyServiceDocumentation'
import {Dates} from './Dates'
import {DetailsRow} from './DetailsRow'
import {canChangeTags, getActiveAssignments} from './detailsRules'
import {Billing, Severity, Urgency} from './Levels'
import {Relationship, useRelatedWorkOrders} from './Relationships'
import {RentalNotes} from './RentalNotes'
import {Solution} from './Solution'
import {Tags} from './Tags'

type Props = {navigation: DetailsNavigation; workOrder: WorkOrder; showMoreDetails: boolean}

export function DetailsContent({navigation, workOrder, showMoreDetails}: Props) {
  const styles = useStyles()
  const dispatch = useAppDispatch()
  const myUser = useAppSelector(({auth}) => auth.user)
  const {id, description, asset, work_order_originator, work_order_type_id} = workOrder

  /** Assigns users to the work order when they start time on it. */
  const joinWorkOrder = async (entry: {workOrderId?: number | null}) => {
    getWorkOrderTypeEvents(work_order_type_id).touchDetailsSaveStartTime({workorder_id: id})
    const isAssigned = getActiveAssignments(workOrder).some(({user}) => user.user_id === myUser.user_id)
    if (isAssigned || entry.workOrderId !== id || (await dispatch(assignMyself(id))) !== false) return
    const title = getWorkOrderTitle(id, work_order_type_id)
    dispatch(displayToast(`Your time is running, but you are not assigned to ${title}.`, 'warning'))
  }
  return (
    <View>
      <Tags workOrder={workOrder} allowTagAssignments={canChangeTags(myUser.security_level_id)} />
      <Autolink text={description} style={styles.description} />
      {asset?.asset_id && work_order_originator?.originator_type_id === ORIGINATOR_TYPE_ID.offRent ? (
        <RentalNotes workOrder={workOrder} />
      ) : null}
      <PunchCard
        workOrderId={id}
        workOrderTypeId={work_order_type_id}
        onEntrySaved={entry => void joinWorkOrder(entry)}
      />
      <View style={styles.separator} />
      <Assigned workOrder={workOrder} />
      {showMoreDetails && <MoreDetails navigation={navigation} workOrder={workOrder} />}
    </View>
  )
}

function MoreDetails({navigation, workOrder}: Omit<Props, 'showMoreDetails'>) {
  const styles = useStyles()
  const companyId = useAppSelector(({auth}) => auth.user.company_id)
  const {flags} = useLaunchDarklyContext()
  const documentation = useCompanyServiceDocumentation(companyId).data
  const {parent, children} = useRelatedWorkOrders(workOrder)
  const {asset, creator_user, work_order_originator} = workOrder

  const openRelated = (id: number) => openWorkOrder(navigation, id)
  return (
    <>
      <View style={styles.separator} />
      {asset && <Branch workOrder={workOrder} />}
      <Solution workOrder={workOrder} />
      <Dates workOrder={workOrder} />
      <DetailsRow label="Originator" value={work_order_originator?.originator_type?.name ?? ''} />
      {flags?.['ambrel-show-wo-originator-user'] && (
        <DetailsRow label="Originator User" value={getFullName(creator_user)} />
      )}
      <Billing workOrder={workOrder} />
      <Urgency workOrder={workOrder} />
      <Severity workOrder={workOrder} />
      {documentation?.trim() ? (
        <>
          <CompanyServiceDocumentation workOrder={workOrder} text={documentation} />
          {(parent || children.length > 0) && <View style={styles.separator} />}
        </>
      ) : null}
      {parent && <Relationship relation="Parent" workOrder={parent} onPress={openRelated} />}
      {children.map(child => (
        <Relationship key={child.id} relation="Child" workOrder={child} onPress={openRelated} />
      ))}
    </>
  )
}

const useStyles = surfaceStyles(colors => ({
  description: {
    paddingHorizontal: 15,
    paddingVertical: 8,
    color: colors.text,
    fontSize: normalizeText(14),
    fontWeight: '500',
  },
  separator: {height: StyleSheet.hairlineWidth, marginVertical: 4, backgroundColor: colors.border},
}))
