type Tree = Record<string, unknown>

const treeOf = (value: unknown) => (typeof value === 'object' && value !== null ? (value as Tree) : {})

/** Splits a dotted path after its first part. `rest` is undefined if the path has only one part. */
export function splitPath(path: string): {item: string; rest?: string} {
  const dot = path.indexOf('.')
  return dot < 0 ? {item: path} : {item: path.slice(0, dot), rest: path.slice(dot + 1)}
}

export const getAt = (tree: unknown, path: string): unknown =>
  path.split('.').reduce((node, key) => treeOf(node)[key], tree)

/** Returns a copy of the tree that contains the value at this path. Creates missing objects on the way. */
export function withValueAt(tree: unknown, path: string, value: unknown): Tree {
  const {item, rest} = splitPath(path)
  const node = treeOf(tree)
  return {...node, [item]: rest === undefined ? value : withValueAt(node[item], rest, value)}
}

/** Returns a copy of the tree without the value at this path. */
export function withoutValueAt(tree: unknown, path: string): Tree {
  const {item, rest} = splitPath(path)
  const {[item]: child, ...others} = treeOf(tree)
  return rest === undefined || child === undefined ? others : {...others, [item]: withoutValueAt(child, rest)}
}
