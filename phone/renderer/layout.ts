import {isDeepStrictEqual} from 'node:util'
import type {Node as Box} from 'yoga-layout/load'

import {NOWHERE, type ShadowNode, textOf} from './shadowTree'

type Size = {width: number; height: number}
type Yoga = Awaited<ReturnType<typeof loadYoga>>
export type LayOut = Awaited<ReturnType<typeof loadLayout>>

async function loadYoga() {
  const library = await import('yoga-layout/load')
  return {...library, Node: (await library.loadYoga()).Node}
}

/** Loads Yoga, which also calculates the layout on phones. Returns the function that lays out a tree of views. */
export async function loadLayout() {
  const yoga = await loadYoga()

  /** Sets the frame of each view. Returns the views whose frame has changed. */
  return function layOut(children: ShadowNode[], window: Size) {
    const boxes = new Map<ShadowNode, Box>()
    const root = yoga.Node.create()
    root.setWidth(window.width)
    root.setHeight(window.height)
    children.forEach((child, index) => root.insertChild(toBox(yoga, child, window, boxes), index))
    root.calculateLayout(window.width, window.height)

    const changed: ShadowNode[] = []
    for (const [node, box] of boxes) {
      const {left: x, top: y, width, height} = box.getComputedLayout()
      const before = node.family.frame
      node.family.frame = {x, y, width, height}
      if (before === NOWHERE || !isDeepStrictEqual(before, node.family.frame)) changed.push(node)
    }
    root.freeRecursive()
    return changed
  }
}

function toBox(yoga: Yoga, node: ShadowNode, window: Size, boxes: Map<ShadowNode, Box>) {
  const box = yoga.Node.create()
  boxes.set(node, box)
  const {viewName} = node.family
  for (const [name, value] of Object.entries(node.props)) setStyle(yoga, box, name, value)
  // The content of a portal is shown elsewhere, and covers the whole window.
  if (node.props.hostName) {
    box.setPositionType(yoga.PositionType.Absolute)
    box.setWidth(window.width)
    box.setHeight(window.height)
  }
  if (/ScrollView$/.test(viewName)) box.setOverflow(yoga.Overflow.Scroll)

  const isText = viewName === 'RCTText'
  if (isText || /TextInput/.test(viewName)) {
    const text = isText ? textOf(node) : 'Typed text'
    box.setMeasureFunc((width, mode) =>
      measureText(node, text, mode === yoga.MeasureMode.Undefined ? Infinity : width),
    )
  } else node.children.forEach((child, index) => box.insertChild(toBox(yoga, child, window, boxes), index))
  return box
}

/** Estimates the size of a text. It assumes that letters are half as wide as the font size. */
function measureText({props}: ShadowNode, text: string, room: number): Size {
  const {fontSize = 14, lineHeight = fontSize * 1.25, numberOfLines} = props
  const widths = text.split('\n').map(line => line.length * fontSize * 0.5)
  const lines = widths.reduce((sum, width) => sum + Math.max(1, Math.ceil(width / room)), 0)
  return {
    width: Math.min(Math.max(...widths), room),
    height: Math.min(lines, numberOfLines || Infinity) * lineHeight,
  }
}

/** Styles whose values are words, each with the name of Yoga's enum for these words. */
const WORDS = {
  alignContent: 'Align',
  alignItems: 'Align',
  alignSelf: 'Align',
  display: 'Display',
  flexDirection: 'FlexDirection',
  flexWrap: 'Wrap',
  justifyContent: 'Justify',
  overflow: 'Overflow',
  position: 'PositionType',
} as const
const GAPS = {gap: 'All', rowGap: 'Row', columnGap: 'Column'} as const
const SIDE = /^(left|right|top|bottom|start|end)$/
const MEASURE = /^((min|max)?(Width|Height)|width|height|flex|flexGrow|flexShrink|flexBasis|aspectRatio)$/
const SIDED = /^(margin|padding|border)(Left|Right|Top|Bottom|Start|End|Horizontal|Vertical|)(Width)?$/

const toPascalCase = (word: string) =>
  word.replace(/(^|-)(\w)/g, (_match, _dash, letter: string) => letter.toUpperCase())

function setStyle(yoga: Yoga, box: Box, name: string, value: any) {
  const setters = box as unknown as Record<string, (...values: unknown[]) => void>
  const [, kind, side, isWidth] = SIDED.exec(name) ?? []
  if (name in WORDS) {
    const words = yoga[WORDS[name as keyof typeof WORDS]] as Record<string, unknown>
    const word = words[value === 'nowrap' ? 'NoWrap' : toPascalCase(value)]
    if (word !== undefined) setters[`set${name === 'position' ? 'PositionType' : toPascalCase(name)}`](word)
  } else if (name in GAPS) box.setGap(yoga.Gutter[GAPS[name as keyof typeof GAPS]], value)
  else if (SIDE.test(name)) box.setPosition(yoga.Edge[toPascalCase(name) as 'Left'], value)
  else if (MEASURE.test(name)) {
    const isLimit = /^m(in|ax)/.test(name)
    if (!isLimit || value !== 'auto')
      setters[`set${toPascalCase(name)}`](name === 'aspectRatio' ? Number(value) : value)
  } else if (kind && (kind === 'border') === Boolean(isWidth))
    setters[`set${toPascalCase(kind)}`](yoga.Edge[(side || 'All') as 'Left'], value)
}
