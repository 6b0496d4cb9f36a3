/** The description of a view. React creates a new node for each change. All nodes of a view share one `Family`. */
export type ShadowNode = {family: Family; props: Props; children: ShadowNode[]}

export type Props = Record<string, any>
export type Frame = {x: number; y: number; width: number; height: number}

/** The data of a view that stays when React renders it again. */
export type Family = {
  tag: number
  viewName: string
  rootTag: number
  /** React uses this object to find the component that gets an event. */
  handle: object
  /** The current node of this view. */
  node: ShadowNode
  parent?: Family
  isMounted: boolean
  /** The position relative to the parent, and the size. */
  frame: Frame
  /** The scroll position of its content. */
  scrolled: {x: number; y: number}
  /** Props that animations have set directly, without React. */
  animatedProps: Props
  /** Portals: how far their content is shown from the place where it is written. */
  shift?: Frame
  /** How often the user has typed into this field. */
  typings: number
  /** Of a stack of screens: the closest view around it that has a native view. */
  nativeParent?: Family
}

/** The frame of a view before its first layout. */
export const NOWHERE: Frame = {x: 0, y: 0, width: 0, height: 0}

export const textOf = ({family, props, children}: ShadowNode): string =>
  family.viewName === 'RCTRawText' ? String(props.text ?? '') : children.map(textOf).join('')

/** Returns the view in which the content of this portal is shown. */
function hostOf({parent}: Family): Family {
  const host = parent!.node.children.find(({family}) => family.viewName === 'PortalHostView')
  return host?.family ?? hostOf(parent!)
}

/** Returns the position of a view on the screen, and its size. */
export function frameOf(family: Family): Frame {
  if (!family.node.props.hostName) return within(family, family.parent && frameOf(family.parent))
  const {x, y} = frameOf(hostOf(family))
  return {...family.frame, x, y}
}

/** Returns the frame that the app measures. */
export function measuredFrameOf(family: Family): Frame {
  const {x, y, ...size} = within(family, family.parent && measuredFrameOf(family.parent))
  const {shift = NOWHERE} = family
  return {x: x + shift.x, y: y + shift.y, ...size}
}

const within = ({frame, parent}: Family, around = NOWHERE): Frame => ({
  ...frame,
  x: around.x + frame.x - (parent?.scrolled.x ?? 0),
  y: around.y + frame.y - (parent?.scrolled.y ?? 0),
})

/** Lets a portal look up where its content is shown. It doesn't notice when views around it move later. */
export function findContent(portal: Family) {
  const {x, y} = within(portal, portal.parent && frameOf(portal.parent))
  const shown = frameOf(portal)
  portal.shift = {...NOWHERE, x: shown.x - x, y: shown.y - y}
}

export const isWithin = (family: Family | undefined, other: Family): boolean =>
  family !== undefined && (family === other || isWithin(family.parent, other))

/** Props that give a view a native view of its own. */
const KEPT =
  /^(accessible|accessibility(ElementsHidden|ViewIsModal)|nativeID|transform|zIndex|on(Touch|Responder|(Start|Move)Should).*)$/

/** React Native creates no native view for a view that only lays out its children, and moves them one level up. */
const hasNativeView = ({family, props}: ShadowNode) =>
  family.viewName !== 'RCTView' ||
  props.collapsable === false ||
  props.importantForAccessibility === 'no-hide-descendants' ||
  props.pointerEvents === 'none' ||
  props.display === 'none' ||
  (props.overflow ?? 'visible') !== 'visible' ||
  (props.opacity ?? 1) !== 1 ||
  Object.keys(props).some(name => KEPT.test(name) && props[name] !== false)

/** Props that give a view a native view, but not its children. */
const DRAWN = /^(backgroundColor|border.*Width|testID)$/

/** Whether a screen reader should read the view, but can't, because there is no native view. */
export const isSilent = (node: ShadowNode) =>
  (node.props.accessibilityLiveRegion || node.props.accessibilityRole === 'image') &&
  !hasNativeView(node) &&
  !Object.keys(node.props).some(name => DRAWN.test(name))

export const findNativeParent = ({parent}: Family): Family | undefined =>
  !parent || hasNativeView(parent.node) ? parent : findNativeParent(parent)
