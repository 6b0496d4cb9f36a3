import type {Announce} from './announce.types'

/** Android and browsers read live regions by themselves. */
export const announce: Announce = () => {}
