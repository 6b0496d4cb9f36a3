import {WorkOrderPublishers} from '@/api/resources/workOrders'
import {runRequest} from '@/api/thunks/runRequest'
import type {BillingType, SeverityLevel, UrgencyLevel} from '@/api-types/workOrders'
import type {AppThunk} from '@/store/thunks'

/** Loads the billing types, severities and urgencies that a work order can have. */

export const loadBillingTypes = (): AppThunk<Promise<BillingType[]>> => dispatch =>
  runRequest(dispatch, WorkOrderPublishers.fetchBillingTypes(), {
    log: {label: 'WorkOrderJobs.fetchBillingTypes()'},
    success: 'billingTypes',
    onSuccess: ({billingTypes}) => billingTypes,
  })

export const loadSeverityLevels = (): AppThunk<Promise<SeverityLevel[]>> => dispatch =>
  runRequest(dispatch, WorkOrderPublishers.fetchSeverityLevels(), {
    log: {label: 'WorkOrderJobs.fetchSeverityLevels()'},
    success: 'severityLevels',
    onSuccess: ({severityLevels}) => severityLevels,
  })

export const loadUrgencyLevels = (): AppThunk<Promise<UrgencyLevel[]>> => dispatch =>
  runRequest(dispatch, WorkOrderPublishers.fetchUrgencyLevels(), {
    log: {label: 'WorkOrderJobs.fetchUrgencyLevels()'},
    success: 'urgencyLevels',
    onSuccess: ({urgencyLevels}) => urgencyLevels,
  })
