import type { Area } from './area'
import type { Records, World } from './world'

const files = import.meta.glob<Area>('./areas/**/index.ts', { eager: true, import: 'default' })

/** Every area under its folder's name, in the order of the alphabet. */
export const areas = Object.keys(files)
  .sort()
  .map((file) => ({ ...files[file], name: file.slice('./areas/'.length, -'/index.ts'.length) }))

/** One table of what the areas declare by name; no name may stand twice. */
function gather<Value>(pick: (area: Area) => Record<string, Value> | undefined) {
  const all = new Map<string, Value>()
  for (const area of areas) {
    for (const [name, value] of Object.entries(pick(area) ?? {})) {
      if (all.has(name)) throw new Error(`the area ${area.name} declares "${name}" a second time`)
      all.set(name, value)
    }
  }
  return all
}

const seeds = gather<(world: World) => unknown>((area) => area.records)
const settings = gather((area) => area.settings)
export const states = gather((area) => area.states)
export const hooks = gather((area) => area.hooks)
export const collections = [...seeds.keys()] as (keyof Records)[]

/** Ids that one seed or history may take. */
const RANGE = 1_000_000

/** A world whose collections are made on first use. */
function lazyWorld(newId: () => number, make: (name: keyof Records) => unknown) {
  const newSn = () => `2026${String(newId()).padStart(14, '0')}`
  const world = { settings: Object.fromEntries(settings), newId, newSn } as World
  for (const name of collections) {
    const set = (value: unknown) => Object.defineProperty(world, name, { value, writable: true })
    Object.defineProperty(world, name, { enumerable: true, configurable: true, get: () => set(make(name))[name], set })
  }
  return world
}

/** The market as it opens. No visitor changes it and each seed counts ids of its own, so their order is of no account. */
function makeOrigin() {
  let lastId = 0
  function inRange<Result>(range: number, run: () => Result) {
    const before = lastId
    lastId = range * RANGE
    try {
      return run()
    } finally {
      lastId = before
    }
  }
  const origin: World = lazyWorld(
    () => ++lastId,
    (name) => inRange(2 + collections.indexOf(name), () => seeds.get(name)!(origin)),
  )
  inRange(1, () => areas.forEach((area) => area.history?.(origin)))
  return origin
}

/** The same market every time; times are relative to now. `state` names starting states, joined by ",". */
export function makeWorld(state = ''): World {
  const origin = makeOrigin()
  let lastId = (2 + collections.length) * RANGE
  const world = lazyWorld(
    () => ++lastId,
    (name) => structuredClone(origin[name]),
  )
  for (const name of state.split(',').filter(Boolean)) {
    const known = states.get(name)
    if (!known) throw new Error(`unknown starting state "${name}"; there are ${[...states.keys()].join(', ')}`)
    known.run(world)
  }
  return world
}
