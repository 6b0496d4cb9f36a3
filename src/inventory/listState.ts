import type {ErrorLike} from '@apollo/client'

import {toApiError} from '@/api/graphql/handleErrors'
import {ignoreFailure} from '@/api/thunks/runRequest'

type Result = {loading: boolean; error?: ErrorLike; refetch: () => Promise<unknown>}

/** Returns what a list shows while it is empty. */
export const listState = ({loading, error, refetch}: Result, emptyText = 'No Inventory Available') => ({
  emptyText: loading ? 'Loading Inventory...' : emptyText,
  failure: error && {text: toApiError(error).message, onPress: () => void refetch().catch(ignoreFailure)},
})
