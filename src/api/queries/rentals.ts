import type {Id} from '@/api/request/resource'
import type {Rental} from '@/api-types/rentals'

import {getJson} from './request'
import {useQueryFor} from './useQueryFor'

export const RENTAL = 'rental'

export const useRental = (rentalId: Id | null | undefined, enabled: boolean) =>
  useQueryFor(rentalId, [RENTAL, rentalId], id => getJson<Rental>({url: `/rentals/${id}`}), {enabled})
