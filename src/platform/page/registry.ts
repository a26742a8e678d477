import type { Component } from 'vue'
import { pages, type PageSettings } from '@/config/pages'

export const appPages: Record<string, PageSettings | undefined> = pages

type View = { default: Component }
let views: Record<string, () => Promise<unknown>> = {}
const loaded = new Map<string, Component>()

let loadOther: (path: string) => Promise<unknown>

/** Registers the functions that load the pages' components: `all` by route path, `other` for any other path. */
export function registerViews(all: typeof views, other = loadOther) {
  views = all
  loadOther = other
}

/** Registers a component that was loaded with the app's first files. */
export const keepView = (path: string, view: Component) => void loaded.set(path, view)

export const loadedView = (path: string) => loaded.get(path)

export async function loadView(path: string): Promise<Component> {
  const view = ((await (views[path]?.() ?? loadOther(path))) as View).default
  loaded.set(path, view)
  return view
}
