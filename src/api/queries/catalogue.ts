import {XFieldsMasks} from '@/api/resources/XFieldsMasks'
import type {EquipmentCategory, EquipmentClass, EquipmentMake, EquipmentModel} from '@/api-types/assets'
import {useDebouncedValue} from '@/utils/useDebouncedValue'

import {getJson} from './request'
import {useQueryFor, withFields} from './useQueryFor'

/** The catalogue of machines. It is searched while the user types. Without a text, nothing is searched. */

const SEARCHES_AFTER_MS = 300

function useCatalogueSearch<Row>(
  name: string,
  text: string,
  ask: (text: string) => Promise<Row[]>,
  within?: number,
) {
  const query = useDebouncedValue(text, SEARCHES_AFTER_MS)
  const search = useQueryFor<string, Row[]>(query, [name, query.toUpperCase(), within], ask, {
    staleTime: 60_000, // so that the same text isn't sent again, for example after a letter too many
  })
  // Until the new text has been searched, the results are those of the earlier text.
  return {...search, isFetching: search.isFetching || query !== text}
}

export const getMakes = (query: string) => getJson<EquipmentMake[]>({url: '/makes', queryParams: {query}})

export const useMakes = (search: string) => useCatalogueSearch('makes', search, getMakes)

export const getModels = (query: string, equipment_make_id?: number) =>
  getJson<EquipmentModel[]>({url: '/models', queryParams: {query, equipment_make_id}})

export const useModels = (search: string, makeId?: number) =>
  useCatalogueSearch('models', search, query => getModels(query, makeId), makeId)

export const useCategories = (search: string) =>
  useCatalogueSearch('categories', search, text =>
    getJson<EquipmentCategory[]>({
      url: '/categories',
      queryParams: {search: text},
      opts: withFields(XFieldsMasks.categories),
    }),
  )

export const useEquipmentClassesByCategoryId = (category_id?: number) =>
  useQueryFor(category_id, ['equipmentClassesByCategoryId', category_id], id =>
    getJson<EquipmentClass[]>({
      url: '/equipment-classes',
      queryParams: {category_id: id},
      opts: withFields(XFieldsMasks.equipmentClasses),
    }),
  )
