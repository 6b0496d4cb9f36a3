import {queryClient} from './queryClient'

/** Begins the keys of all that is asked about time on work orders. */
export const TIME_KEY = 'work-order-time'

/** To be called when a user's time has changed, or may have. */
export const invalidateTime = () => queryClient.invalidateQueries({queryKey: [TIME_KEY]})
