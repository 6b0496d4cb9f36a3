import {type ComponentType, useState} from 'react'

import {getWorkOrderTypeEvents} from '@/analytics/AnalyticsEventCatalog'
import type {WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {Navigation} from '@/components/canOpen'
import {ScreenHeader} from '@/components/ScreenHeader'

export type CreationModalProps = {
  isVisible: boolean
  close: () => void
  navigation: Navigation
  workOrderTypeId?: WORK_ORDER_TYPE_ID
}

type Props = {
  title: string
  navigation: Navigation & {goBack: () => void}
  /** Loads the modal that "New" opens. Called at the first press, so that the list doesn't wait for its code. */
  getModalComponent: () => ComponentType<CreationModalProps>
  workOrderTypeId?: WORK_ORDER_TYPE_ID
}

export function WorkOrdersContainerHeader({title, navigation, getModalComponent, workOrderTypeId}: Props) {
  const [ModalComponent, setModalComponent] = useState<ComponentType<CreationModalProps>>()
  const open = () => {
    getWorkOrderTypeEvents(workOrderTypeId).touchNew()
    setModalComponent(() => getModalComponent())
  }
  return (
    <>
      <ScreenHeader title={title} navigation={navigation} action={{title: 'New', onPress: open}} />
      {ModalComponent && (
        <ModalComponent
          isVisible
          close={() => setModalComponent(undefined)}
          navigation={navigation}
          workOrderTypeId={workOrderTypeId}
        />
      )}
    </>
  )
}
