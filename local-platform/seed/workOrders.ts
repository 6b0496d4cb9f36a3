import type {CompanyTag, CompanyTaskList, TaskListTask, WorkOrder} from '@/api-types/workOrders'

import type {Asset} from './assets'
import {type Branch, CORVANE} from './companies'
import {mention, type Person} from './people'
import {createRandom, daysAgo} from './random'
import {type Answer, type NewId, workOrderParts, workOrderRecord} from './workOrderRecords'
import {NOTES, REPAIRS, TAGS, TASK_LISTS} from './workOrderTexts'

export const createTags = (): CompanyTag[] =>
  TAGS.map((tag, index) => ({...tag, id: 61 + index, company_tag_id: 61 + index, company_id: CORVANE}))

const TASK_TYPES = ['check', 'state', 'text', 'choice']

export const createTaskLists = (): CompanyTaskList[] =>
  TASK_LISTS.map(({name, description, tasks}, listIndex) => {
    const task_list_id = 301 + listIndex
    return {
      id: task_list_id,
      task_list_id,
      company_id: CORVANE,
      name,
      description,
      date_deleted: null,
      tasks: tasks.split('; ').map((text, index): TaskListTask => {
        const task_id = task_list_id * 100 + index
        const [, type, star, title, options = ''] = text.match(/^(\w+)(\*?): ([^=]+?)(?: = (.*))?$/)!
        return {
          id: task_id,
          task_id,
          task_list_id,
          display_name: title,
          task_type_id: TASK_TYPES.indexOf(type) + 1,
          priority: index + 1,
          required: star === '*',
          options: options
            .split(', ')
            .filter(Boolean)
            .map((display_name, option) => ({
              task_select_option_id: task_id * 10 + option,
              task_id,
              display_name,
            })),
          date_created: daysAgo(900),
        }
      }),
    }
  })

/** Whether a machine is in the list. "all" means all machines with an engine. */
const fits = (machines: string, machine: string) =>
  machines === 'all' ? !['trailer', 'bucket'].includes(machine) : machines.split(', ').includes(machine)

const machineOn = ({photo}: Asset) => photo!.filename.replace(/-[0-9a-f]{6}\.svg$/, '')

const SHOP_CHORES = [
  'Clean out the wash bay drain',
  'Restock bolt bins',
  'Replace the air hose reel in bay 2',
]
export const WRITTEN_ANSWERS = [
  '12.6 V',
  'Matches the meter',
  'March, sticker on the left door',
  'Scratches on the hood',
]

const LONG_DESCRIPTION = `Came back with a leaning mast. The customer wants a call before any work: Rosa Delgado, (918) 555-0143 or rosa.delgado@hudson.example

She is at 1200 North Main Street, Tulsa 74106. Bulletin: https://service.ambrel.example/bulletins/2291`

type Shop = {
  assets: Map<number, Asset>
  branches: Map<number, Branch>
  users: Map<number, Person>
  tags: CompanyTag[]
  taskLists: CompanyTaskList[]
  newId: NewId
}

/** Creates the work orders of the last ten months. Newer work orders are more often still open. */
export function createWorkOrders(shop: Shop, count: number, cdnUrl: string) {
  const {assets, branches, users, tags, taskLists, newId} = shop
  const random = createRandom(7)
  const make = workOrderParts(newId)
  const fleet = [...assets.values()].slice(0, 400)
  const tulsaFleet = fleet.filter(asset => asset.service_branch_id === 1)
  const staff = [...users.values()].filter(user => !user.read_only)
  const outsideBranches = [...branches.values()].filter(branch => branch.is_public_msp)
  const some = <Item>(most: number, makeOne: () => Item) =>
    Array.from({length: random.between(0, most)}, makeOne)

  function createOne(id: number, age: number): WorkOrder {
    const asset = random.pick(random.chance(0.2) ? tulsaFleet : fleet)
    const machine = machineOn(asset)
    const branch = random.chance(0.07) ? random.pick(outsideBranches) : branches.get(asset.service_branch_id)!
    const atBranch = staff.filter(user => user.branch_id === branch.branch_id)
    const crew =
      atBranch.length > 0 ? atBranch : staff.filter(user => user.company_id === asset.service_company_id)
    const creator = random.pick(crew)
    // Half of a branch's work orders go to its first user, because people sign in as this user.
    const mechanic = random.chance(0.5) ? crew[0] : random.pick(crew)
    const sometimeSince = () => daysAgo(age * random.next())

    const date_created = daysAgo(age)
    const isDone = random.chance(age < 45 ? 0.25 : 0.93)
    const date_completed = isDone ? sometimeSince() : null
    const common = {
      id,
      asset,
      branch,
      creator_user: mention(creator),
      date_created,
      due_date: daysAgo(age - random.between(1, 12)),
      date_completed,
      severity_level_id: random.chance(0.25) ? 2 : 1,
      urgency_level_id: random.pick([1, 2, 2, 3, 3, 3, 4]),
      user_assignments: random.chance(0.85)
        ? [make.assignment(id, mechanic, date_created, date_completed)]
        : [],
      work_order_originator: make.originator(id, random.pick([4, 4, 4, 2, 5, 7])),
      notes: some(3, () => make.note(random.pick(NOTES), random.pick(crew), sometimeSince())),
    }

    if (random.chance(0.3)) {
      const list = taskLists.find(({name}) => fits(TASK_LISTS.find(row => row.name === name)!.for, machine))
      const progress = isDone ? 1 : random.pick([0, 0.5, 1])
      const answer: Answer = index =>
        index < (list?.tasks.length ?? 0) * progress
          ? {
              user: mechanic,
              state: random.chance(0.16) ? 2 : 1,
              text: random.pick(WRITTEN_ANSWERS),
              choice: random.between(0, 2),
            }
          : undefined
      return workOrderRecord({
        ...common,
        description: `${list?.name ?? 'Inspection'} for ${asset.custom_name}`,
        work_order_type_id: 2,
        work_order_status_id: isDone ? 3 : 1,
        work_order_task_list_items: list ? [make.taskList(list, answer)] : [],
      })
    }

    if (random.chance(0.04))
      return workOrderRecord({
        ...common,
        asset: null,
        description: random.pick(SHOP_CHORES),
        work_order_status_id: isDone ? 3 : 1,
      })

    const repair = random.pick(REPAIRS.filter(({machines}) => fits(machines, machine)))
    const isBilled = isDone && random.chance(0.4)
    const photo = () => {
      const {filename} = asset.photo!
      return make.file(
        {
          // On the real platform, older files have only a path on the file server, newer files a complete address.
          url: random.chance(0.5) ? filename : `${cdnUrl}/uploads/${filename}`,
          mime_type: 'image/jpeg',
          original_filename: `IMG_${random.between(1000, 9999)}.jpg`,
          size_bytes: random.between(300_000, 4_000_000),
        },
        mechanic,
        sometimeSince(),
      )
    }
    return workOrderRecord({
      ...common,
      description: repair.complaint,
      solution: isDone ? `${repair.cause}. ${repair.correction}` : null,
      work_order_status_id: isBilled ? 4 : isDone ? 3 : random.chance(0.15) ? 2 : 1,
      billing_type_id: repair.tag === 'Warranty claim' ? 1 : random.pick([2, 3, 3]),
      date_billed: isBilled ? date_completed : null,
      invoice_number: isBilled ? `INV-${id - 20_000}` : null,
      archived_date: !isDone && random.chance(0.03) ? sometimeSince() : null,
      tags: tags.filter(({name}) => name === repair.tag),
      work_order_files: some(2, photo),
    })
  }

  const workOrders = Array.from({length: count}, (_, index) =>
    createOne(84_001 + index, 300 * (1 - index / count) ** 2 + random.next() / 4),
  )

  addPaperwork(workOrders, shop, cdnUrl)

  // This work order is assigned to Marcus, but its branch and machine belong to other companies. So he sees it in his
  // list, but can't open it.
  const [marcus, owen] = [users.get(101)!, users.get(201)!]
  workOrders.push(
    workOrderRecord({
      id: 84_001 + count,
      description: 'Second pair of hands for a crane hose, ask for Lou',
      asset: [...assets.values()].find(({company_id}) => company_id === owen.company_id)!,
      branch: branches.get(51)!,
      creator_user: mention(owen),
      user_assignments: [make.assignment(84_001 + count, marcus, daysAgo(1))],
    }),
  )
  // This work order is in Marcus's branch, but its machine belongs to another company. So he can't open the machine.
  workOrders.push(
    workOrderRecord({
      id: 84_002 + count,
      description: 'Visitor left this one at the gate with a flat. Fix the tire, send the bill.',
      asset: [...assets.values()].filter(({company_id}) => company_id === owen.company_id)[1],
      branch: branches.get(1)!,
      creator_user: mention(marcus),
      date_created: daysAgo(40),
      user_assignments: [make.assignment(84_002 + count, marcus, daysAgo(40))],
    }),
  )
  workOrders.push(
    workOrderRecord({
      id: 84_003 + count,
      description: LONG_DESCRIPTION,
      asset: fleet.find(
        ({custom_name, company_id}) => company_id === CORVANE && custom_name.startsWith('LT-'),
      )!,
      branch: branches.get(1)!,
      creator_user: mention(marcus),
      date_created: daysAgo(41),
      tags: tags.slice(0, 4),
      work_order_originator: make.originator(84_003 + count, 7),
    }),
  )
  return workOrders
}

const DOCUMENTS = [
  ['Estimate.pdf', 'application/pdf'],
  ['Parts list.xlsx', 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet'],
  ['Safety sheet.docx', 'application/vnd.openxmlformats-officedocument.wordprocessingml.document'],
  ['Meter log.csv', 'text/csv'],
]

/** Adds rarer data: documents, photos of the older kind, and repairs that follow from an inspection. */
function addPaperwork(workOrders: WorkOrder[], {users, newId}: Shop, cdnUrl: string) {
  const make = workOrderParts(newId)
  const inspectionOf = new Map<number, WorkOrder>()
  workOrders.forEach((workOrder, index) => {
    const {asset, asset_id, date_created, work_order_type_id} = workOrder
    if (!asset || !asset_id) return
    if (work_order_type_id === 2) {
      inspectionOf.set(asset_id, workOrder)
      return
    }
    const inspection = inspectionOf.get(asset_id)
    if (inspection) {
      workOrder.parent_work_order_id = inspection.id
      inspection.child_work_order_ids.push(workOrder.id)
    }
    const creator = users.get(workOrder.creator_user!.user_id)!
    if (index % 3 === 0) {
      for (const [original_filename, mime_type] of DOCUMENTS.slice(index % 4)) {
        const url = `work_order_files/${workOrder.id}-${original_filename.replace(' ', '-').toLowerCase()}`
        const file = {url, mime_type, original_filename, size_bytes: 48_000}
        workOrder.work_order_files.push(make.file(file, creator, date_created))
      }
    }
    if (index % 5 === 0) {
      const picture = `${cdnUrl}/uploads/${(asset.photo as {filename: string}).filename}`
      workOrder.images.push(make.image(picture, creator, date_created))
    }
  })
}
