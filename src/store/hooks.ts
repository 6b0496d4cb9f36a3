import {useDispatch, useSelector} from 'react-redux'

import type {StoreState} from './rootReducer'
import type {AppDispatch} from './thunks'

export type {StoreState} from './rootReducer'
export type {AppDispatch, AppThunk} from './thunks'

export const useAppDispatch = useDispatch as () => AppDispatch
export const useAppSelector = useSelector.withTypes<StoreState>()
