import {expectRecord} from '@/api/request/expectRecord'
import type {Id} from '@/api/request/resource'
import {AssetEndpoints} from '@/api/resources/assets'
import {MaintenanceGroupEndpoints} from '@/api/resources/maintenanceGroups'
import {WarrantyEndpoints} from '@/api/resources/warranties'
import type {Warranty} from '@/api-types/assets'
import type {MaintenanceGroupInterval, UpcomingService} from '@/api-types/maintenance'

import {type QueryOptions, useQueryFor} from './useQueryFor'

/** An asset without services may be answered by an empty record. */
const expectList = async <Row>(sending: Parameters<typeof expectRecord>[0]) => {
  const answer = await expectRecord<Row[]>(sending)
  return Array.isArray(answer) ? answer : []
}

export const upcomingServicesOf = (assetId?: Id | null) => ({
  queryKey: ['upcoming-services', assetId],
  queryFn: () => expectList<UpcomingService>(AssetEndpoints.fetchUpcomingServices(assetId!)),
})

/** How far an asset is within each of its service intervals. */
export const useUpcomingServices = (assetId?: Id | null, options?: QueryOptions<UpcomingService[]>) => {
  const {queryKey, queryFn} = upcomingServicesOf(assetId)
  return useQueryFor(assetId, queryKey, queryFn, options)
}

/** What a service interval is called, and how long it is. */
export const useMaintenanceGroupInterval = (intervalId?: Id | null) =>
  useQueryFor(intervalId, ['maintenance-group-interval', intervalId], id =>
    expectRecord<MaintenanceGroupInterval>(MaintenanceGroupEndpoints.fetchInterval(id)),
  )

export const useWarranties = (assetId?: Id | null) =>
  useQueryFor(assetId, ['asset-warranties', assetId], id => expectList<Warranty>(WarrantyEndpoints.fetch(id)))
