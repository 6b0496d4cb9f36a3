import type {Id} from '@/api/request/resource'
import {expectRecord, expectSuccess, required} from '@/api/request/send'
import {AssetEndpoints} from '@/api/resources/assets'
import {MaintenanceGroupEndpoints} from '@/api/resources/maintenanceGroups'
import {WarrantyEndpoints} from '@/api/resources/warranties'
import type {Warranty} from '@/api-types/assets'
import type {MaintenanceGroupInterval, UpcomingService} from '@/api-types/maintenance'

import {type QueryOptions, useQueryFor} from './useQueryFor'

/**
 * Resolves with the list in an answer. For an asset without services, the server may send an empty record or nothing:
 * then with [].
 */
const expectList = async <Row>(sending: Parameters<typeof expectSuccess>[0]) => {
  const answer = await expectSuccess(sending)
  const rows = answer === null ? [] : required(answer as Row[])
  return Array.isArray(rows) ? rows : []
}

export const upcomingServicesOf = (assetId?: Id | null) => ({
  queryKey: ['upcoming-services', assetId],
  async queryFn() {
    const services = await expectList<UpcomingService>(AssetEndpoints.fetchUpcomingServices(assetId!))
    return services.filter(({intervals}) => intervals) // the server may leave out an empty list
  },
})

/** Loads how much of each service interval an asset has used. */
export const useUpcomingServices = (assetId?: Id | null, options?: QueryOptions<UpcomingService[]>) => {
  const {queryKey, queryFn} = upcomingServicesOf(assetId)
  return useQueryFor(assetId, queryKey, queryFn, options)
}

/** Loads the name and the length of a service interval. */
export const useMaintenanceGroupInterval = (intervalId?: Id | null) =>
  useQueryFor(intervalId, ['maintenance-group-interval', intervalId], id =>
    expectRecord<MaintenanceGroupInterval>(MaintenanceGroupEndpoints.fetchInterval(id)),
  )

export const useWarranties = (assetId?: Id | null) =>
  useQueryFor(assetId, ['asset-warranties', assetId], id => expectList<Warranty>(WarrantyEndpoints.fetch(id)))
