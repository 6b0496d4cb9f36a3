/** What lies over what. */
export const MapMarkerZIndices = {Branch: 1, Cluster: 2, Asset: 3}

const SIZE = 28

/** Below each count, the colour of its badge: the more machines, the darker. */
const COLORS = [
  [5, '#2AB6EA'],
  [10, '#25A8DB'],
  [15, '#219ACC'],
  [20, '#1D8CBD'],
  [25, '#197FAF'],
  [30, '#1571A0'],
  [35, '#116391'],
  [40, '#0D5582'],
  [Infinity, '#094874'],
] as const

/** Room for all digits. */
export function getClusterMarkerSize(count: number) {
  const digits = String(count).length
  const width = SIZE * (digits > 1 ? 0.6 * digits : 1)
  return {width, height: width, borderRadius: width / 2}
}

export const getClusterBackgroundColor = (count: number) =>
  COLORS.find(([limit]) => count < limit)?.[1] ?? '#da2aea'
