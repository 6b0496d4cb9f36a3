/** The layers of the markers. A marker with a higher number covers the others. */
export const MapMarkerZIndices = {Branch: 1, Cluster: 2, Asset: 3}

const SIZE = 28

/** The colours of cluster badges. Each is for counts below its number: the more machines, the darker the badge. */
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

/** Returns the size of a cluster's badge. It grows with the number of digits. */
export function getClusterMarkerSize(count: number) {
  const digits = String(count).length
  const width = SIZE * (digits > 1 ? 0.6 * digits : 1)
  return {width, height: width, borderRadius: width / 2}
}

export const getClusterBackgroundColor = (count: number) =>
  COLORS.find(([limit]) => count < limit)?.[1] ?? '#da2aea'
