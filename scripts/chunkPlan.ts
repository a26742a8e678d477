/** What the build tells about a module. */
interface Module {
  code: string | null
  importedIds: readonly string[]
  dynamicallyImportedIds: readonly string[]
}
type ModuleOf = (id: string) => Module | null

/** Modules that travel in one file. */
interface Part {
  modules: string[]
  size: number
  /** The entries that load it, and the parts that it leads to. */
  users: Set<number>
  needs: Set<Part>
}

/** As many characters of source cost a page as much as one more file: its request, its start, what packs worse apart. */
const FILE = 25_000

const countMissing = (wanted: Set<number>, there: Set<number>) => {
  let count = 0
  for (const one of wanted) if (!there.has(one)) count++
  return count
}

/** Every entry, the start and whatever is imported later, by module: which entries load it at once. */
function usersOf(start: string, moduleOf: ModuleOf) {
  const entries = new Set([start])
  const users = new Map<string, Set<number>>()
  let at = 0
  for (const entry of entries) {
    const found = new Set([entry])
    for (const id of found) {
      const own = users.get(id) ?? new Set()
      users.set(id, own.add(at))
      moduleOf(id)?.importedIds.forEach((next) => found.add(next))
      moduleOf(id)?.dynamicallyImportedIds.forEach((next) => entries.add(next))
    }
    at++
  }
  return { entries: [...entries], users }
}

function firstParts(users: Map<string, Set<number>>, there: Set<number>, moduleOf: ModuleOf) {
  const parts = new Map<string, Part>()
  const partOf = new Map<string, Part>()
  for (const [id, own] of users) {
    // What one entry uses alone stays with it.
    if (own.size < 2 || [...own].some((entry) => there.has(entry))) continue
    const key = [...own].join()
    const part = parts.get(key) ?? { modules: [], size: 0, users: own, needs: new Set() }
    parts.set(key, part)
    partOf.set(id, part)
    part.modules.push(id)
    part.size += moduleOf(id)?.code?.length ?? 0
  }
  for (const [id, part] of partOf) {
    const found = new Set([id])
    for (const one of found) moduleOf(one)?.importedIds.forEach((next) => partOf.has(next) && found.add(next))
    for (const one of found) part.needs.add(partOf.get(one)!)
  }
  for (const part of parts.values()) part.needs.delete(part)
  return [...parts.values()]
}

/** What one file in place of two saves all pages together. */
function gainOf(a: Part, b: Part) {
  const onlyA = countMissing(a.users, b.users)
  const onlyB = countMissing(b.users, a.users)
  let gain = (a.users.size - onlyA) * FILE - onlyA * b.size - onlyB * a.size
  if (gain <= 0) return 0
  // Who needs one of them now also loads what the other leads to.
  for (const [from, to] of [
    [a, b],
    [b, a],
  ])
    for (const part of from.needs) if (part !== to) gain -= countMissing(to.users, part.users) * (part.size + FILE)
  return gain
}

/** Two files may not need one another, not even by way of a third. */
const makesCircle = (a: Part, b: Part) =>
  [...a.needs].some((part) => part !== b && part.needs.has(b)) ||
  [...b.needs].some((part) => part !== a && part.needs.has(a))

function merge(a: Part, b: Part, parts: Set<Part>) {
  parts.delete(b)
  a.modules.push(...b.modules)
  a.size += b.size
  a.users = new Set([...a.users, ...b.users])
  b.needs.forEach((part) => a.needs.add(part))
  a.needs.delete(a)
  a.needs.delete(b)
  for (const part of parts) {
    if (part.needs.delete(b)) part.needs.add(a)
    if (part.needs.has(a)) a.needs.forEach((next) => part.needs.add(next))
  }
  for (const part of a.needs) part.users = new Set([...part.users, ...a.users])
}

/**
 * Shares out the modules that several pages have in common to as few files as pay off: two become one when the requests
 * that this saves outweigh the code that some pages then load in vain. What only `isApart` entries use is never loaded
 * with the rest. What the start loads, and the entry that follows it `soon`, is there before them.
 */
export function planFiles(start: string, soon: string, moduleOf: ModuleOf, isApart: (entry: string) => boolean) {
  const { entries, users } = usersOf(start, moduleOf)
  const there = new Set([0, entries.indexOf(soon)])
  const parts = new Set(firstParts(users, there, moduleOf))
  const apart = new Set(entries.flatMap((entry, at) => (isApart(entry) ? [at] : [])))
  const sideOf = (part: Part) => !countMissing(part.users, apart)

  for (let found = true; found;) {
    found = false
    const list = [...parts]
    const pairs = list.flatMap((a, at) =>
      list.slice(at + 1).flatMap((b) => {
        const gain = sideOf(a) === sideOf(b) ? gainOf(a, b) : 0
        return gain > 0 ? [{ a, b, gain }] : []
      }),
    )
    pairs.sort((one, other) => other.gain - one.gain)
    const changed = new Set<Part>()
    for (const { a, b } of pairs) {
      if (changed.has(a) || changed.has(b) || makesCircle(a, b)) continue
      merge(a, b, parts)
      changed.add(a).add(b)
      found = true
    }
  }
  const files = new Map([...parts].flatMap((part, at) => part.modules.map((id) => [id, `part-${at}`])))
  // What the start names but does not use is left to the pages that do.
  for (const [id, own] of users) {
    if (own.has(0)) files.set(id, 'late')
    else if ([...own].some((entry) => there.has(entry))) files.set(id, 'soon')
  }
  return files
}
