import {parseAnswer} from './parseAnswer'

it.each([
  [
    'replaces null and {} with an empty list in all lists of a work order',
    {id: 1, notes: null, images: null, tags: {}, work_order_task_list_items: [{items: null}]},
    {id: 1, notes: [], images: [], tags: [], work_order_task_list_items: [{items: []}]},
  ],
  [
    'replaces null with an empty list in nested records',
    [{work_order: {asset: {geofences: null}, user_assignments: null}}],
    [{work_order: {asset: {geofences: []}, user_assignments: []}}],
  ],
  [
    'adds the lists that are missing in task lists and in tasks',
    {work_order_task_list_items: [{task_list_id: 1}, {items: [{id: 2}]}]},
    {
      work_order_task_list_items: [
        {task_list_id: 1, items: []},
        {items: [{id: 2, photos: [], selection_options: []}]},
      ],
    },
  ],
  [
    'removes null entries from lists',
    [null, {tags: [null, {id: 3}]}, null, {notes: [null]}],
    [{tags: [{id: 3}]}, {notes: []}],
  ],
  [
    'keeps null in fields that may be empty',
    {end_date: null, asset: null, notes: null, work_codes: [], exceeded_value_range: [null, 80]},
    {end_date: null, asset: null, notes: null, work_codes: [], exceeded_value_range: [null, 80]},
  ],
  [
    'takes a record for missing if all in it is null, even its id',
    {keypad: {keypad_id: null, asset: {name: null}}, make: {id: 1, name: null}, preferences: {view: null}},
    {keypad: null, make: {id: 1, name: null}, preferences: {view: null}},
  ],
  ['keeps null if it is the whole answer', null, null],
])('%s', (_, answer, expected) => {
  expect(parseAnswer(JSON.stringify(answer))).toEqual(expected)
})
