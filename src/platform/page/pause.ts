import { isVNode, type VNode } from 'vue'

interface Pausable {
  pause(): void
  resume(): void
}

/** The effect scopes of a component and of all components inside it; those of children are detached ones. */
function scopesOf(vnode: VNode, found: Pausable[] = []): Pausable[] {
  if (vnode.component) {
    found.push((vnode.component as unknown as { scope: Pausable }).scope)
    scopesOf(vnode.component.subTree, found)
  } else if (Array.isArray(vnode.children)) {
    for (const child of vnode.children) if (isVNode(child)) scopesOf(child, found)
  }
  return found
}

/** Stops a covered page from following the store and its own state; what it missed is drawn on resuming. */
export function pauseTree(root: VNode) {
  const scopes = scopesOf(root)
  scopes.forEach((scope) => scope.pause())
  return () => scopes.forEach((scope) => scope.resume())
}
