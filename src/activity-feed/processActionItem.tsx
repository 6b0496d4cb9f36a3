import type {ComponentType, ReactNode} from 'react'

type TagProps = {color?: string; id?: number; name?: string}

const MARKER = /\[\[(tags:.*?)]]/

/** Returns the text of a feed item, with tags in place of its tag markers. A marker that can't be read stays text. */
export function processActionItem(text: string, {Tag}: {Tag: ComponentType<TagProps>}): ReactNode {
  const pieces = text.split(MARKER)
  if (pieces.length === 1) return text
  // After the split, the content of each marker is at an odd index.
  return pieces.map((piece, index) => (index % 2 === 1 ? drawTag(piece, Tag) : piece))
}

function drawTag(marker: string, Tag: ComponentType<TagProps>) {
  try {
    const tag: TagProps = JSON.parse(marker.replace('tags:', ''))
    return <Tag key={tag.name} {...tag} />
  } catch {
    return `[[${marker}]]`
  }
}
