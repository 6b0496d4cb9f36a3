import {EVENT_TYPE_OFF_DUTY, EVENT_TYPE_ON_BREAK, EVENT_TYPE_ON_DUTY} from '@/api/thunks/timeRequests'

/** What the user did in a period of past time. Only time on the clock has work details. */
export const SEGMENTS = [
  {title: 'Clocked In', eventType: EVENT_TYPE_ON_DUTY},
  {title: 'On Break', eventType: EVENT_TYPE_ON_BREAK},
  {title: 'Clocked Out', eventType: EVENT_TYPE_OFF_DUTY},
] as const
