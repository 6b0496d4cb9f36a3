import type {EquipmentCategory, EquipmentClass, EquipmentMake, EquipmentModel} from '@/api-types/assets'

import type {Machine} from '../pictures'
import {table} from './table'

/** The kinds of machines. `share` is how often a kind occurs. A machine's name starts with `code`. */
export const CATALOGUE = table<
  'machine' | 'type' | 'category' | 'name' | 'code' | 'perDay' | 'share' | 'meter' | 'models'
>(`
  machine       | type | category              | name                            | code | perDay | share | meter | models
  scissor-lift  | 1    | Aerial Work Platforms | Scissor Lift, Electric, 26 ft   | SL   | 145    | 9     | hours | Genie: GS-2632, JLG: 2632ES, Skyjack: SJ3226
  boom-lift     | 1    | Aerial Work Platforms | Boom Lift, Articulating, 45 ft  | BL   | 320    | 6     | hours | JLG: 450AJ, Genie: Z-45 XC
  telehandler   | 1    | Material Handling     | Telehandler, 8,000 lb           | TH   | 410    | 4     | hours | JLG: 8042, Genie: GTH-844
  forklift      | 1    | Material Handling     | Forklift, Warehouse, 5,000 lb   | FL   | 180    | 4     | hours | Toyota: 8FGCU25, Hyster: H50FT
  track-loader  | 1    | Earthmoving           | Compact Track Loader            | TL   | 365    | 6     | hours | Bobcat: T770, John Deere: 333G, Kubota: SVL75-2
  excavator     | 1    | Earthmoving           | Mini Excavator, 8,000 lb        | EX   | 340    | 6     | hours | Kubota: KX040-4, Caterpillar: 304, Bobcat: E42
  roller        | 1    | Compaction            | Roller, Double Drum, 47 in      | RL   | 275    | 2     | hours | Bomag: BW 120, Wacker Neuson: RD28
  towable       | 1    | Air and Power         | Air Compressor, 185 CFM         | AC   | 120    | 4     | hours | Sullair: 185, Doosan: P185
  light-tower   | 1    | Air and Power         | Light Tower, 4 kW               | LT   | 95     | 3     | hours | Generac: MLT6SM, Allmand: Night-Lite V
  service-truck | 2    | Trucks                | Service Truck                   | ST   | 240    | 3     | miles | Ford: F-550, Ram: 5500
  pickup        | 2    | Trucks                | Pickup, Crew Cab                | PU   | 110    | 4     | miles | Ford: F-150, Ram: 2500
  trailer       | 3    | Trailers              | Equipment Trailer, 14,000 lb    | TR   | 85     | 4     |       | Big Tex: 14ET
  compactor     | 4    | Attachments           | Plate Compactor for Excavators  | AT   | 130    | 1     |       | Caterpillar: CVP40
  bucket        | 5    | Attachments           | Trenching Bucket, 24 in         | BK   | 25     | 2     |       | Caterpillar: HD 24, Kubota: QA 24
  compactor     | 6    | Compaction            | Plate Compactor, 200 lb         | PC   | 70     | 3     |       | Wacker Neuson: WP1550, Bomag: BP 10/35
`).map((row, index) => ({
  ...row,
  index,
  machine: row.machine as Machine,
  models: row.models.split(', ').map(model => model.split(': ') as [make: string, model: string]),
}))

export type CatalogueEntry = (typeof CATALOGUE)[number]

const COLORS: Record<string, string> = {
  Allmand: '1f5fa8',
  'Big Tex': '2b2f33',
  Bobcat: 'f4f4f4',
  Doosan: 'f4f4f4',
  Ford: 'c8312b',
  Genie: '1f5fa8',
  JLG: 'e8730c',
  Kubota: 'e8730c',
  Ram: 'f4f4f4',
  Skyjack: 'd9541e',
  Sullair: '2f7d4f',
  Toyota: 'd9541e',
}

export const colorOf = (make: string) => COLORS[make] ?? 'f2b90f'

const distinct = (texts: string[]) => [...new Set(texts)]
const makes = distinct(CATALOGUE.flatMap(({models}) => models.map(([make]) => make)))
const models = distinct(CATALOGUE.flatMap(entry => entry.models.map(([, model]) => model)))
const categories = distinct(CATALOGUE.map(({category}) => category))

// The ids start at 10, because the platform uses make 1 for machines without a make.
export const makeRecord = (make: string): EquipmentMake => ({
  equipment_make_id: 10 + makes.indexOf(make),
  name: make,
})

export const modelRecord = (make: string, model: string): EquipmentModel => ({
  equipment_model_id: 400 + models.indexOf(model),
  name: model,
  make: {name: make},
  equipment_make: makeRecord(make),
})

export const categoryRecord = (category: string): EquipmentCategory => ({
  category_id: 50 + categories.indexOf(category),
  name: category,
})

export const classRecord = ({index, name, category}: CatalogueEntry): EquipmentClass => ({
  equipment_class_id: 200 + index,
  name,
  description: name,
  category_id: categoryRecord(category).category_id,
  category: null,
  company_id: null,
  deleted: false,
  photo: null,
})

export const MAKES = makes.map(makeRecord)
export const MODELS = CATALOGUE.flatMap(entry =>
  entry.models.map(([make, model]) => modelRecord(make, model)),
)
export const CATEGORIES = categories.map(categoryRecord)
export const CLASSES = CATALOGUE.map(classRecord)
