import {useDeferredValue} from 'react'

/** Hundreds of tasks, notes and photos may lie below the first card, which is drawn before them. */
export const useShowsAll = () => useDeferredValue(true, false)
