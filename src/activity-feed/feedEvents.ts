import {
  ACTIVITY_FEED_ACTION_KEY,
  type ActionContext,
  type ActivityFeedMessage,
} from '@/api-types/activityFeed'
import {BILLING_TYPES, WORK_ORDER_STATUS_ID, WORK_ORDER_TYPE_ID} from '@/api-types/ids'
import type {UserRecord} from '@/api-types/people'
import type {WorkOrderUserAssignment} from '@/api-types/workOrders'
import {getFullName} from '@/utils/getFullName'

/** A change of a work order as an item of its update log. */
export type FeedEvent = {
  /** The text to show. It may contain tag markers, which `processActionItem` draws as tags. */
  action: string
  entity_id: number
  event_time: string
  id: number
  user?: Pick<UserRecord, 'first_name' | 'last_name' | 'user_id'>
  user_id: number
  /** The same number as `id`. Notes and images of the log don't have this field. */
  work_order_event_id: number
}

const nameOf = ({user}: WorkOrderUserAssignment) => getFullName(user) || 'a user'

const STATUS_VERBS: Record<number, string> = {
  [WORK_ORDER_STATUS_ID.open]: 'Opened',
  [WORK_ORDER_STATUS_ID.closed]: 'Closed',
  [WORK_ORDER_STATUS_ID.billed]: 'Billed',
}

function tellStatus(statusId: WORK_ORDER_STATUS_ID, noun: string) {
  const verb = STATUS_VERBS[statusId]
  if (verb) return `${verb} the ${noun}`
  return `Updated the ${noun} status to ${statusId === WORK_ORDER_STATUS_ID.pending ? 'Pending' : 'Other'}`
}

function tagMarker(change: ActionContext, which: 'added' | 'removed') {
  const tag = {
    color: change[`${which}_company_tag_color`],
    id: change[`${which}_company_tag_id`],
    name: change[`${which}_company_tag_name`],
  }
  // The marker ends at the first "]]", so "]]" in the name of a tag must be escaped.
  return `[[tags:${JSON.stringify(tag).replace(/](?=])/g, '\\u005d')}]]`
}

/** Returns the text for an UPDATE message, or undefined if we know none of its changes. */
export function translateEvent({action_context, target_context}: ActivityFeedMessage) {
  const change = action_context ?? {}
  const noun =
    target_context?.work_order_type_id === WORK_ORDER_TYPE_ID.inspection ? 'inspection' : 'work order'
  const sentences = [
    change.billing_type_id &&
      `Updated the billing type to ${BILLING_TYPES[change.billing_type_id] ?? 'Other'}`,
    change.work_order_status_id && tellStatus(change.work_order_status_id, noun),
    change.assigned_user && `Assigned ${nameOf(change.assigned_user)} to the ${noun}`,
    change.unassigned_user && `Unassigned ${nameOf(change.unassigned_user)} from the ${noun}`,
    change.added_company_tag_id && `Included ${tagMarker(change, 'added')} tag`,
    change.removed_company_tag_id && `Removed ${tagMarker(change, 'removed')} tag`,
  ]
  return sentences.filter(Boolean).join(', ') || undefined
}

export const generateWorkOrderPrefix = (workOrderTypeId?: number) =>
  workOrderTypeId === WORK_ORDER_TYPE_ID.inspection ? 'INSP-' : 'WO-'

export const generateUniqueId = () => 100_000_000 + Math.floor(Math.random() * 900_000_000)

type Change = {
  action: string
  /** A number as text. */
  entityId: string
  eventTime: string
  user?: FeedEvent['user']
  userId: string
}

export function generateNewFeedEvent({action, entityId, eventTime, user, userId}: Change): FeedEvent {
  const id = generateUniqueId()
  return {
    action,
    entity_id: parseInt(entityId, 10),
    event_time: eventTime,
    id,
    ...(user && {user}),
    user_id: parseInt(userId, 10),
    work_order_event_id: id,
  }
}

function toFeedEvent(
  {target_id, event_time, subject_id, subject_context}: ActivityFeedMessage,
  action: string,
) {
  const {first_name, last_name} = subject_context ?? {}
  const isNamed = first_name && last_name
  return generateNewFeedEvent({
    action,
    entityId: target_id,
    eventTime: event_time,
    user: isNamed ? {first_name, last_name, user_id: parseInt(subject_id, 10)} : undefined,
    userId: subject_id,
  })
}

export function generateWorkOrderArchiveFeedEvent(message: ActivityFeedMessage) {
  if (message.action !== ACTIVITY_FEED_ACTION_KEY.ARCHIVE) return undefined
  const title = generateWorkOrderPrefix(message.target_context?.work_order_type_id) + message.target_id
  const isDeleted = message.action_context?.archived_date
  return toFeedEvent(message, `${title} ${isDeleted ? 'was marked as Deleted.' : 'was restored.'}`)
}

export function generateWorkOrderUpdateFeedEvent(message: ActivityFeedMessage) {
  if (message.action !== ACTIVITY_FEED_ACTION_KEY.UPDATE) return undefined
  const text = translateEvent(message)
  return text ? toFeedEvent(message, text) : undefined
}

/** Returns the items for the update log. A message gives no item if we know none of its changes. */
export const processEventsIntoFeedEvents = (messages: ActivityFeedMessage[]) =>
  messages.flatMap(
    message => generateWorkOrderArchiveFeedEvent(message) ?? generateWorkOrderUpdateFeedEvent(message) ?? [],
  )

/**
 * Adds new items to the log. The history repeats changes that came live before, so an item with the same time
 * and text is added only once.
 */
export function processReducerEvents(held: FeedEvent[], incoming: FeedEvent[]) {
  const keyOf = ({event_time, action}: FeedEvent) => `${event_time} ${action}`
  const known = new Set(held.map(keyOf))
  const added = incoming.filter(event => !known.has(keyOf(event)) && known.add(keyOf(event)))
  return added.length > 0 ? [...held, ...added] : held
}
