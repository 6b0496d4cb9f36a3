import type {Device} from '../device'
import {fake, ignoring} from '../fake'
import type {LayOut} from './layout'
import {
  type Family,
  findContent,
  findNativeParent,
  isSilent,
  isWithin,
  measuredFrameOf,
  NOWHERE,
  type Props,
  type ShadowNode,
} from './shadowTree'

/** React's priorities of events: DISCRETE for touches, DEFAULT for all other events. */
const DISCRETE = 2
const DEFAULT = 32

/** The result of `compareDocumentPosition` if the other view lies inside this one. */
const CONTAINED_BY = 16

type Measured = (...numbers: number[]) => void

export type Renderer = ReturnType<typeof createRenderer>

/**
 * Replaces the native renderer of React Native. It draws nothing, but keeps the tree of views, calculates their
 * positions, and sends their events.
 */
export function createRenderer(layOut: LayOut, {engine, size, report}: Device) {
  const roots = new Map<number, ShadowNode[]>()
  const mounted = new Map<number, Set<Family>>()
  let hear: (handle: object, type: string, event: object) => void
  let priority = DEFAULT

  function emit(family: Family, type: string, event: object = {}, isOfFinger = false) {
    if (!family.isMounted) return
    priority = isOfFinger ? DISCRETE : DEFAULT
    engine.call(hear, family.handle, type, {target: family.tag, ...event})
    priority = DEFAULT
  }

  function clone(
    {family, props, children}: ShadowNode,
    changes: Partial<Omit<ShadowNode, 'family'>>,
  ): ShadowNode {
    // If React changes a prop after an animation has set it, React's value counts.
    for (const name in changes.props)
      if (name in family.animatedProps) family.animatedProps[name] = changes.props[name]
    return {
      family,
      props: changes.props ? withoutNulls({...props, ...changes.props}) : props,
      children: changes.children ?? [...children],
    }
  }

  function mount(node: ShadowNode, parent: Family | undefined, all: Set<Family>) {
    const {family, children} = node
    Object.assign(family, {parent, node, isMounted: true})
    if (family.viewName === 'RNSScreenStack') followStack(family)
    if (isSilent(node)) report('A screen reader misses a view that has no native view. Set `collapsable={false}`')
    node.props = withoutNulls({...node.props, ...family.animatedProps})
    all.add(family)
    children.forEach(child => mount(child, family, all))
  }

  /** Reports a stack whose native parent changes: Android would take all its screens apart, and set them up again. */
  function followStack(stack: Family) {
    const nativeParent = findNativeParent(stack)
    if (stack.nativeParent && stack.nativeParent !== nativeParent)
      report('A stack of screens has moved to another native view')
    stack.nativeParent = nativeParent
  }

  function complete(rootTag: number, children: ShadowNode[]) {
    const before = mounted.get(rootTag) ?? new Set()
    const now = new Set<Family>()
    roots.set(rootTag, children)
    children.forEach(child => mount(child, undefined, now))
    mounted.set(rootTag, now)
    for (const family of before) family.isMounted = now.has(family)
    setTimeout(() => {
      const changed = layOut(roots.get(rootTag)!, size)
      for (const {family, props} of changed)
        if (props.onLayout) emit(family, 'topLayout', {layout: {...family.frame}})
      for (const {family, props} of changed) if (props.hostName) findContent(family)
      for (const family of now) if (!before.has(family)) renderer.onAppear(family)
    })
  }

  function measure({family}: ShadowNode, done: Measured) {
    const {x, y, width, height} = measuredFrameOf(family)
    if (family.isMounted) done(family.frame.x, family.frame.y, width, height, x, y)
  }
  function measureInWindow({family}: ShadowNode, done: Measured) {
    const {x, y, width, height} = measuredFrameOf(family)
    if (family.isMounted) done(x, y, width, height)
  }
  function setNativeProps({family}: ShadowNode, props: Props) {
    Object.assign(family.animatedProps, props)
    family.node.props = withoutNulls({...family.node.props, ...props})
  }

  const manager = {
    ...ignoring('configureNextLayoutAnimation', 'sendAccessibilityEvent', 'setIsJSResponder'),
    unstable_DiscreteEventPriority: DISCRETE,
    unstable_ContinuousEventPriority: 8,
    unstable_IdleEventPriority: 268435456,
    unstable_getCurrentEventPriority: () => priority,
    registerEventHandler(handler: typeof hear) {
      hear = handler
    },
    createNode(tag: number, viewName: string, rootTag: number, props: Props, handle: object) {
      const family = {
        ...{tag, viewName, rootTag, handle, isMounted: false, typings: 0, animatedProps: {}},
        frame: NOWHERE,
        scrolled: {x: 0, y: 0},
      } as unknown as Family
      family.node = {family, props: withoutNulls(props), children: []}
      return family.node
    },
    cloneNodeWithNewProps: (node: ShadowNode, props: Props) => clone(node, {props}),
    cloneNodeWithNewChildren: (node: ShadowNode, children: ShadowNode[] = []) => clone(node, {children}),
    cloneNodeWithNewChildrenAndProps: (node: ShadowNode, ...rest: [Props] | [ShadowNode[], Props]) =>
      rest.length === 2
        ? clone(node, {children: rest[0], props: rest[1]})
        : clone(node, {children: [], props: rest[0]}),
    createChildSet: () => [],
    appendChildToSet: (children: ShadowNode[], child: ShadowNode) => void children.push(child),
    appendChild(parent: ShadowNode, child: ShadowNode) {
      parent.children.push(child)
      return parent
    },
    completeRoot: complete,
    dispatchCommand: ({family}: ShadowNode, command: string, values: unknown[]) =>
      void setTimeout(() => family.isMounted && renderer.onCommand(family, command, values)),
  }

  /** Functions that the app calls through the refs of its views. */
  const dom = {
    isConnected: ({family}: ShadowNode) => family.isMounted,
    linkRootNode: (rootTag: number) => ({rootTag}),
    compareDocumentPosition: ({family}: ShadowNode, other: ShadowNode) =>
      isWithin(other.family, family) ? CONTAINED_BY : 0,
    getBoundingClientRect({family}: ShadowNode) {
      const {x, y, width, height} = measuredFrameOf(family)
      return [x, y, width, height]
    },
    getScrollPosition: ({family}: ShadowNode) => [family.scrolled.x, family.scrolled.y],
    measure,
    measureInWindow,
    setNativeProps,
  }

  const renderer = {
    manager: fake('nativeFabricUIManager', manager, report),
    dom,
    roots,
    emit,
    /** Called when a new view has got its position. */
    onAppear(_family: Family) {},
    /** Called when the app sends a command to a view, for example "focus". */
    onCommand(_family: Family, _command: string, _values: any[]) {},
  }
  return renderer
}

const withoutNulls = (props: Props | null): Props =>
  Object.fromEntries(Object.entries(props ?? {}).filter(([, value]) => value !== null && value !== undefined))
