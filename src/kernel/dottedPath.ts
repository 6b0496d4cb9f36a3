type Tree = Record<string, unknown>

const treeOf = (value: unknown) => (typeof value === 'object' && value !== null ? (value as Tree) : {})

/** The item that a dotted path begins with, and the path inside it when there is more of it. */
export function splitPath(path: string): {item: string; rest?: string} {
  const dot = path.indexOf('.')
  return dot < 0 ? {item: path} : {item: path.slice(0, dot), rest: path.slice(dot + 1)}
}

export const getAt = (tree: unknown, path: string): unknown =>
  path.split('.').reduce((node, key) => treeOf(node)[key], tree)

/** A copy with the value in place; records on the way are made as needed. */
export function withValueAt(tree: unknown, path: string, value: unknown): Tree {
  const {item, rest} = splitPath(path)
  const node = treeOf(tree)
  return {...node, [item]: rest === undefined ? value : withValueAt(node[item], rest, value)}
}

/** A copy without the value. */
export function withoutValueAt(tree: unknown, path: string): Tree {
  const {item, rest} = splitPath(path)
  const {[item]: child, ...others} = treeOf(tree)
  return rest === undefined || child === undefined ? others : {...others, [item]: withoutValueAt(child, rest)}
}
