import {XFieldsMasks} from '@/api/XFieldsMasks'
import type {EquipmentCategory, EquipmentClass, EquipmentMake, EquipmentModel} from '@/api-types/assets'
import {useDebouncedValue} from '@/components/useDebouncedValue'

import {getJson} from './request'
import {useQueryFor, withFields} from './useQueryFor'

/** The catalogue of machines. It is searched as the user types; without a text it offers nothing. */

const SEARCHES_AFTER_MS = 300

function useCatalogueSearch<Row>(
  name: string,
  text: string,
  ask: (text: string) => Promise<Row[]>,
  within?: number,
) {
  const query = useDebouncedValue(text.trim(), SEARCHES_AFTER_MS)
  return useQueryFor<string, Row[]>(query, [name, query.toUpperCase(), within], ask)
}

export const useMakes = (search: string) =>
  useCatalogueSearch('makes', search, query =>
    getJson<EquipmentMake[]>({url: '/makes', queryParams: {query}}),
  )

export const useModels = (search: string, equipment_make_id?: number) =>
  useCatalogueSearch(
    'models',
    search,
    query => getJson<EquipmentModel[]>({url: '/models', queryParams: {query, equipment_make_id}}),
    equipment_make_id,
  )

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
