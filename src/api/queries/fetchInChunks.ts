const IDS_PER_REQUEST = 1000

export const getNumberOfIdsPerChunk = () => IDS_PER_REQUEST

/** Loads many records, a thousand per request, and all requests at once. Returns them in the order of the ids. */
export async function fetchInChunks<Row>(
  ids: readonly (number | string)[],
  fetchChunk: (ids: (number | string)[]) => Promise<Row[]>,
): Promise<Row[]> {
  const size = getNumberOfIdsPerChunk()
  const chunks = Array.from({length: Math.ceil(ids.length / size)}, (_, index) =>
    fetchChunk(ids.slice(index * size, (index + 1) * size)),
  )
  return (await Promise.all(chunks)).flat()
}
