import {queryClient} from './queryClient'

/** The first part of the keys of all queries about time on work orders. */
export const TIME_KEY = 'work-order-time'

/** Runs the queries about time on work orders again. Call it when a user's time has changed, or may have changed. */
export const invalidateTime = () => queryClient.invalidateQueries({queryKey: [TIME_KEY]})
