import type {Motion} from './motion.types'

const preference = window.matchMedia('(prefers-reduced-motion: reduce)')

export const motion: Motion = {isReduced: () => preference.matches}
