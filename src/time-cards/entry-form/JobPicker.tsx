import {StyleSheet, View} from 'react-native'
import {Text} from 'react-native-paper'

import {fetchJobs} from '@/api/thunks/jobsAndWorkCodes'
import type {TimeTrackingJob} from '@/api-types/time'
import {useAppDispatch, useAppSelector} from '@/store/hooks'

import {conformJob, formatJobLabel} from '../workLabels'
import {Picker, SubLabel} from './Picker'

type Props = {
  isVisible: boolean
  onJobSelect: (job: TimeTrackingJob) => void
  onCancel: () => void
  /** Offers only jobs on which one of these work codes can be booked. */
  selectedWorkCodeIds?: number[]
}

const isPhase = (job: TimeTrackingJob) => Boolean(job.parent_job_id)

/** Lets the user choose one of the company's jobs. Each job is followed by its phases. */
export function JobPicker({isVisible, onJobSelect, onCancel, selectedWorkCodeIds}: Props) {
  const dispatch = useAppDispatch()
  const {jobs, fetching} = useAppSelector(({workOrders}) => workOrders.jobs)
  return (
    <Picker
      title="Select Job"
      isVisible={isVisible}
      onCancel={onCancel}
      data={jobs}
      isPending={fetching}
      load={() => dispatch(fetchJobs(selectedWorkCodeIds))}
      failureText="The jobs could not be loaded."
      noDataMessage="There are no jobs available."
      keyExtractor={job => String(job.id ?? job.job_id)}
      searchTextsOf={({name, id, job_id, custom_id}) => [name, id ?? job_id, custom_id]}
      renderLabel={job => <Text style={isPhase(job) && styles.phase}>{job.name}</Text>}
      renderSubLabel={job => (
        <View style={isPhase(job) && styles.phase}>
          <SubLabel text={formatJobLabel(job)} />
          <SubLabel text={job.geofence?.name} />
        </View>
      )}
      onItemPress={job => onJobSelect(conformJob(job)!)}
    />
  )
}

const styles = StyleSheet.create({phase: {marginLeft: 20}})
