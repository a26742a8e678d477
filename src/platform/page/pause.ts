import { isVNode, type VNode } from 'vue'

interface Pausable {
  pause(): void
  resume(): void
}

/** Returns the effect scopes of a component and of the components in it. Pausing one does not pause the inner ones. */
function scopesOf(vnode: VNode, found: Pausable[] = []): Pausable[] {
  if (vnode.component) {
    found.push((vnode.component as unknown as { scope: Pausable }).scope)
    scopesOf(vnode.component.subTree, found)
  } else if (Array.isArray(vnode.children)) {
    for (const child of vnode.children) if (isVNode(child)) scopesOf(child, found)
  }
  return found
}

/** Stops the updates of a covered page. The returned function resumes them and draws the changes. */
export function pauseTree(root: VNode) {
  const scopes = scopesOf(root)
  scopes.forEach((scope) => scope.pause())
  return () => scopes.forEach((scope) => scope.resume())
}
