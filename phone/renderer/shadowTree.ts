/** A view as the app has described it last. Each change makes a new one; its family stays. */
export type ShadowNode = {family: Family; props: Props; children: ShadowNode[]}

export type Props = Record<string, any>
export type Frame = {x: number; y: number; width: number; height: number}

/** What a view keeps from one drawing to the next. */
export type Family = {
  tag: number
  viewName: string
  rootTag: number
  /** By which React finds out whose event it is. */
  handle: object
  /** The latest one. */
  node: ShadowNode
  parent?: Family
  isMounted: boolean
  /** Within its parent. */
  frame: Frame
  /** How far its content is scrolled. */
  scrolled: {x: number; y: number}
  /** Props that animations have set past React. */
  animatedProps: Props
  /** How often somebody has typed into it. */
  typings: number
}

/** Until it is laid out for the first time. */
export const NOWHERE: Frame = {x: 0, y: 0, width: 0, height: 0}

export const textOf = ({family, props, children}: ShadowNode): string =>
  family.viewName === 'RCTRawText' ? String(props.text ?? '') : children.map(textOf).join('')

/** On the screen. */
export function frameOf(family: Family): Frame {
  let {x, y} = family.frame
  // What a portal holds hangs elsewhere, over the whole window.
  for (let one = family; one.parent && !one.node.props.hostName; one = one.parent) {
    x += one.parent.frame.x - one.parent.scrolled.x
    y += one.parent.frame.y - one.parent.scrolled.y
  }
  return {...family.frame, x, y}
}

export const isWithin = (family: Family | undefined, other: Family): boolean =>
  family !== undefined && (family === other || isWithin(family.parent, other))
