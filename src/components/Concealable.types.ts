import type {PropsWithChildren} from 'react'

export type ConcealableProps = PropsWithChildren<{isConcealed: boolean}>
