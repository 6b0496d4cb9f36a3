import type {Call, Routes} from '../routes'
import {CATEGORIES, CLASSES, MAKES, MODELS} from '../seed/catalogue'

const namedLike = <Row extends {name: string | null}>(rows: Row[], text: string | null) =>
  rows.filter(({name}) => name?.toLowerCase().includes((text ?? '').toLowerCase()))

const numberIn = ({query}: Call, name: string) => Number(query.get(name))

export const catalogueRoutes: Routes = {
  'GET /makes': ({query}) => namedLike(MAKES, query.get('query')),
  'GET /models': call => {
    const makeId = numberIn(call, 'equipment_make_id')
    return namedLike(MODELS, call.query.get('query')).filter(
      ({equipment_make}) => !makeId || equipment_make?.equipment_make_id === makeId,
    )
  },
  'GET /categories': ({query}) => namedLike(CATEGORIES, query.get('search')),
  'GET /equipment-classes': call =>
    CLASSES.filter(({category_id}) => category_id === numberIn(call, 'category_id')),
}
