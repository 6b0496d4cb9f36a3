import {type ReactNode, useRef, useState} from 'react'
import {useWindowDimensions, View} from 'react-native'

import {useScrolling} from './ScrollArea'

type Props<Row> = {
  rows: Row[]
  renderRow: (row: Row) => ReactNode
  /** The assumed height of a row that has not been drawn yet. */
  usualHeight: number
}

const ROWS_PER_BLOCK = 10
/** How far above and below the screen rows are drawn, in heights of the screen. */
const REACH = 1

/**
 * Shows hundreds of rows among the other content of a `ScrollArea`, where a separate list can't scroll. Draws only
 * blocks of rows near the screen, and leaves empty space for the others.
 */
export function VirtualizedColumn<Row>({rows, renderRow, usualHeight}: Props<Row>) {
  const {height: screen} = useWindowDimensions()
  const column = useRef<View>(null)
  const measured = useRef<number[]>([])
  const [near, setNear] = useState({first: 0, last: 0, heights: [] as number[]})

  const count = Math.ceil(rows.length / ROWS_PER_BLOCK)
  const heightOf = (block: number, heights: number[]) => heights[block] ?? usualHeight * ROWS_PER_BLOCK

  function findNear(top: number) {
    const heights = [...measured.current]
    const blocks: number[] = []
    for (let block = 0; block < count; block++) {
      const bottom = top + heightOf(block, heights)
      if (bottom > -REACH * screen && top < (1 + REACH) * screen) blocks.push(block)
      top = bottom
    }
    const [first = 0, last = 0] = [blocks[0], blocks.at(-1)]
    setNear(held => (held.first === first && held.last === last ? held : {first, last, heights}))
  }
  const isWindowed = useScrolling(() => column.current?.measureInWindow((_x, top) => findNear(top)))

  return (
    <View ref={column}>
      {Array.from({length: count}, (_, block) => {
        const isNear = !isWindowed || (block >= near.first && block <= near.last)
        return (
          <View
            key={block}
            style={!isNear && {height: heightOf(block, near.heights)}}
            onLayout={({nativeEvent}) => {
              if (isNear) measured.current[block] = nativeEvent.layout.height
            }}
          >
            {isNear && rows.slice(block * ROWS_PER_BLOCK, (block + 1) * ROWS_PER_BLOCK).map(renderRow)}
          </View>
        )
      })}
    </View>
  )
}
