import type { Area } from './area'
import type { Events, Records, World } from './world'

const files = import.meta.glob<Area>('./areas/**/index.ts', { eager: true, import: 'default' })

/** All areas, named after their folders, in alphabetical order. */
export const areas = Object.keys(files)
  .sort()
  .map((file) => ({ ...files[file], name: file.slice('./areas/'.length, -'/index.ts'.length) }))

/** Merges one kind of declaration, such as `hooks`, of all areas. Throws if two areas use the same name. */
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
export const knobs = gather((area) => area.knobs)
export const openings = gather((area) => area.openings)
export const envelopes = gather((area) => area.envelopes)
export const served = gather((area) => area.serves)
export const namespaces = gather((area) => area.sockets)
export const collections = [...seeds.keys()] as (keyof Records)[]

/** Number of ids reserved for the seed of each collection, and for all `history` functions together. */
const RANGE = 1_000_000

/** Creates a world whose collections are filled on first use. */
function lazyWorld(settings: World['settings'], newId: () => number, fill: (name: keyof Records) => void) {
  const world = {
    settings,
    isPast: false,
    newId,
    newSn: () => `2026${String(newId()).padStart(14, '0')}`,
    announce<Name extends keyof Events>(name: Name, subject: Events[Name], at = Date.now()) {
      for (const area of areas) area.on?.[name]?.(world, subject, at)
    },
  } as World
  for (const name of collections) {
    Object.defineProperty(world, name, {
      enumerable: true,
      configurable: true,
      get() {
        fill(name)
        return world[name]
      },
      set: (value) => Object.defineProperty(world, name, { value, writable: true }),
    })
  }
  return world
}

function seed(world: World, name: keyof Records) {
  const own = seeds.get(name)!(world)
  Object.assign(world, { [name]: own })
  if (!Array.isArray(own)) return
  for (const { adds } of areas) own.push(...(adds?.[name as keyof typeof adds]?.(world) ?? []))
}

/**
 * Creates the original records of one world, which copies them on first use. Seeds read the originals, not the changed
 * copies. Each seed has its own id range, so ids do not depend on the order of use.
 */
function makeOrigin() {
  let lastId = 0
  function inRange(range: number, run: () => void) {
    const before = lastId
    lastId = range * RANGE
    run()
    lastId = before
  }
  const origin: World = lazyWorld(
    Object.fromEntries(settings),
    () => ++lastId,
    (name) => inRange(2 + collections.indexOf(name), () => seed(origin, name)),
  )
  origin.isPast = true
  inRange(1, () => areas.forEach((area) => area.history?.(origin)))
  return origin
}

const started = new WeakMap<World, Set<string>>()

/** Applies starting states (joined by ",") to a world, each of them only once. */
export function applyStates(world: World, names = '') {
  const done = started.get(world) ?? new Set()
  started.set(world, done)
  for (const name of names.split(',').filter(Boolean)) {
    const state = states.get(name)
    if (!state) throw new Error(`unknown starting state "${name}"; there are ${[...states.keys()].join(', ')}`)
    if (!done.has(name)) state.run(world)
    done.add(name)
  }
}

/** Creates a world. Its records are the same every time, with times relative to now. */
export function makeWorld(state = ''): World {
  const origin = makeOrigin()
  let lastId = (2 + collections.length) * RANGE
  const world: World = lazyWorld(
    { ...origin.settings },
    () => ++lastId,
    (name) => Object.assign(world, { [name]: structuredClone(origin[name]) }),
  )
  applyStates(world, state)
  return world
}
