import {useEffect} from 'react'
import {AppState, StyleSheet, Text, View} from 'react-native'

import {getTaskKey} from '@/api/rules/taskListRules'
import {getWorkOrderTitle} from '@/api/rules/workOrderRules'
import {sendEntries} from '@/api/thunks/answerQueue'
import {isWorkOrderStale, refetch} from '@/api/thunks/workOrders'
import type {WorkOrderTaskList} from '@/api-types/workOrders'
import {useAppDispatch} from '@/store/hooks'
import {Carousel} from '@/ui-kit/Carousel'
import {colors} from '@/ui-kit/colors'
import {useInsets} from '@/ui-kit/insets'
import {Modal} from '@/ui-kit/Modal'
import {ProgressBar} from '@/ui-kit/ProgressBar'
import {surfaceStyles} from '@/ui-kit/surface'
import {Touchable} from '@/ui-kit/Touchable'
import {typography} from '@/ui-kit/typography'

import {TaskItem} from './TaskItem'
import {useTaskListsContext} from './TaskListsContext'
import {getPercentage, getTaskListCounts} from './taskRules'
import {useOptimisticTaskList} from './useOptimisticTaskList'

/** Shows one task list in a modal, task by task. */
export function TaskModal() {
  const {workOrderId, workOrderTypeId, currentTaskKey, currentTaskList, openings, setCurrentTask} =
    useTaskListsContext()
  const close = () => setCurrentTask()
  return (
    <Modal
      isVisible={Boolean(currentTaskKey && currentTaskList)}
      close={close}
      accessibilityLabel={currentTaskList?.name}
      headerComponent={
        <TaskModalHeader
          taskListName={currentTaskList?.name || 'Task List'}
          workOrderTitle={getWorkOrderTitle(workOrderId, workOrderTypeId)}
          toggleModal={close}
        />
      }
      roundedEdges={false}
    >
      {currentTaskList && <TaskSlides key={openings} taskList={currentTaskList} />}
    </Modal>
  )
}

function TaskSlides({taskList}: {taskList: WorkOrderTaskList}) {
  const dispatch = useAppDispatch()
  const {workOrderId, carouselRef, currentTaskKey} = useTaskListsContext()
  const {items} = taskList

  // Colleagues may have answered some of the tasks.
  useEffect(() => {
    if (isWorkOrderStale(workOrderId)) refetch(dispatch, workOrderId)
  }, [dispatch, workOrderId])

  // The system may close the app while it is in the background, so save everything now.
  useEffect(() => {
    const subscription = AppState.addEventListener('change', state => {
      if (state !== 'active') void dispatch(sendEntries())
    })
    return () => subscription.remove()
  }, [dispatch])

  return (
    <>
      <Progress taskList={taskList} />
      <Carousel
        ref={carouselRef}
        items={items}
        startIndex={Math.max(
          0,
          items.findIndex(item => getTaskKey(item) === currentTaskKey),
        )}
        keyExtractor={getTaskKey}
        renderItem={task => <TaskItem task={task} />}
      />
    </>
  )
}

function Progress({taskList}: {taskList: WorkOrderTaskList}) {
  const styles = useStyles()
  const {failNeedsPhoto} = useTaskListsContext()
  const counts = getTaskListCounts(useOptimisticTaskList(taskList), failNeedsPhoto)
  const percentage = getPercentage(counts)
  return (
    <View style={styles.progress}>
      <View style={styles.counts}>
        <Text style={styles.text}>
          {counts.completed} of {counts.total} Tasks Completed
        </Text>
        <Text style={styles.text}>{percentage}%</Text>
      </View>
      <ProgressBar percentage={percentage} />
    </View>
  )
}

type HeaderProps = {taskListName: string; workOrderTitle: string; toggleModal: () => void}

function TaskModalHeader({taskListName, workOrderTitle, toggleModal}: HeaderProps) {
  const {top, left, right} = useInsets()
  return (
    <View style={[headerStyles.bar, {marginTop: top, paddingLeft: left + 20, paddingRight: right + 20}]}>
      <View style={headerStyles.titles}>
        <Text style={headerStyles.title} numberOfLines={1} accessibilityRole="header">
          {taskListName}
        </Text>
        <Text style={headerStyles.subtitle}>{workOrderTitle}</Text>
      </View>
      <Touchable style={headerStyles.close} onPress={toggleModal}>
        <Text style={headerStyles.closeText}>CLOSE</Text>
      </Touchable>
    </View>
  )
}

const headerStyles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: 16,
    paddingVertical: 8,
    backgroundColor: colors.primaryCvGray900,
  },
  titles: {flex: 1},
  title: {...typography.textM, ...typography.semiBold, color: colors.white},
  subtitle: {...typography.textXS, color: colors.cvGray300},
  close: {minHeight: 44, minWidth: 44, alignItems: 'flex-end', justifyContent: 'center'},
  closeText: {...typography.textS, ...typography.semiBold, color: colors.white},
})

const useStyles = surfaceStyles(colors => ({
  progress: {gap: 8, paddingHorizontal: 20, paddingVertical: 16},
  counts: {flexDirection: 'row', justifyContent: 'space-between'},
  text: {...typography.textS, color: colors.text},
}))
