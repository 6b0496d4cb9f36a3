import {parseAnswer} from './parseAnswer'

it.each([
  [
    'every list of a work order, its notes too',
    {id: 1, notes: null, images: null, tags: null, work_order_task_list_items: [{items: null}]},
    {id: 1, notes: [], images: [], tags: [], work_order_task_list_items: [{items: []}]},
  ],
  [
    'lists of nested records, however deep',
    [{work_order: {asset: {geofences: null}, user_assignments: null}}],
    [{work_order: {asset: {geofences: []}, user_assignments: []}}],
  ],
  ['entries of lists', [null, {tags: [null, {id: 3}]}, null], [{tags: [{id: 3}]}]],
  [
    'nothing else: a null can mean something',
    {end_date: null, asset: null, notes: null, work_codes: [], exceeded_value_range: [null, 80]},
    {end_date: null, asset: null, notes: null, work_codes: [], exceeded_value_range: [null, 80]},
  ],
  ['no whole answer', null, null],
])('puts right %s', (_, answer, expected) => {
  expect(parseAnswer(JSON.stringify(answer))).toEqual(expected)
})
