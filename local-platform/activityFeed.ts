import type {ActionContext, ActivityFeedMessage} from '@/api-types/activityFeed'
import type {WorkOrder} from '@/api-types/workOrders'

import type {Data, Person} from './seed/seed'
import type {Topics} from './topics'

type Author = {platform: {topics: Topics}; user: Person}

function changeOf(
  workOrder: WorkOrder,
  user: Person,
  action_context: ActionContext,
  event_time = new Date().toISOString(),
): ActivityFeedMessage {
  const {first_name, last_name, user_id} = user
  return {
    action: 'archived_date' in action_context ? 'ARCHIVE' : 'UPDATE',
    action_context,
    event_time,
    subject: 'USER',
    subject_context: {first_name, last_name},
    subject_id: String(user_id),
    target: 'WORK_ORDER',
    target_context: {work_order_type_id: workOrder.work_order_type_id},
    target_id: String(workOrder.id),
  }
}

/** Sends a change of the work order, made by this user, to everybody who follows the work order. */
export const announce = ({platform, user}: Author, workOrder: WorkOrder, change: ActionContext) =>
  platform.topics.publish('activity-feed', changeOf(workOrder, user, change))

/** Makes up past messages of the activity feed that fit the seeded work orders. The oldest comes first. */
export function pastChanges({workOrders, users}: Data) {
  return [...workOrders.values()]
    .flatMap(workOrder => {
      const creator = users.get(workOrder.creator_user!.user_id)!
      const {tags, user_assignments, date_completed, archived_date} = workOrder
      return [
        ...user_assignments.map(assigned_user =>
          changeOf(workOrder, creator, {assigned_user}, assigned_user.start_date),
        ),
        ...tags.map(({id, name, color}) =>
          changeOf(
            workOrder,
            creator,
            {added_company_tag_id: id, added_company_tag_name: name, added_company_tag_color: color},
            workOrder.date_created,
          ),
        ),
        ...(date_completed ? [changeOf(workOrder, creator, {work_order_status_id: 3}, date_completed)] : []),
        ...(archived_date ? [changeOf(workOrder, creator, {archived_date}, archived_date)] : []),
      ]
    })
    .sort((a, b) => a.event_time.localeCompare(b.event_time))
}
