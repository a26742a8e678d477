import { computed, reactive, shallowRef } from 'vue'
import type { Region } from '@/api/system/front/region'
import { reportFailure } from '@/utils/request'

/** A chosen region. */
export interface Place {
  code: string
  name: string
}

export type Preset = { code?: string | number | null }[]

interface Column {
  rows: Region[]
  chosen?: Region
}

type Parent = Pick<Region, 'regionCode' | 'regionLevel'>

function presetCodes(preset: Preset) {
  const codes = preset.map(({ code }) => String(code || 0))
  const end = codes.indexOf('0')
  return end < 0 ? codes : codes.slice(0, end)
}

/**
 * State of a region picker with one column per level. Each level is loaded once. If its response arrives after a newer
 * tap, it is stored but opens no column.
 */
export function useRegionChoice(deepest: () => number, load: (parent?: Parent) => Promise<Region[]>) {
  const columns = shallowRef<Column[]>([])
  const waiting = shallowRef<string | null>(null)
  const levels = new Map<string, Promise<Region[]>>()
  let turn = 0
  /** Whether the next `start` selects its preset, although levels are on screen. */
  let over = false

  function levelBelow(parent?: Parent) {
    const code = parent?.regionCode ?? ''
    const known = levels.get(code)
    if (known) return known
    const rows = load(parent)
    levels.set(code, rows)
    rows.catch(() => levels.delete(code))
    return rows
  }

  function stop() {
    turn++
    waiting.value = null
  }

  async function waitFor(parent?: Parent) {
    const own = ++turn
    waiting.value = parent?.regionCode ?? ''
    try {
      const rows = await levelBelow(parent)
      if (own === turn) return rows
    } catch (error) {
      if (own === turn) reportFailure(error)
    } finally {
      if (own === turn) waiting.value = null
    }
  }

  /** Returns "done" if the choice is complete, "next" if a level was opened, else undefined (failure or newer tap). */
  async function tap(at: number, row: Region): Promise<'next' | 'done' | undefined> {
    stop()
    const isDeepest = row.regionLevel >= deepest()
    const next = isDeepest ? [] : await waitFor(row)
    if (!next) return
    // A province alone is never an address, even if it contains no other regions.
    const opens = next.length > 0 || (at === 0 && !isDeepest)
    const { rows } = columns.value[at]
    columns.value = [...columns.value.slice(0, at), { rows, chosen: row }, ...(opens ? [{ rows: next }] : [])]
    return opens ? 'next' : 'done'
  }

  /** Loads the first level and selects the preset, or keeps an earlier choice. True if the preset is complete. */
  async function start(preset: Preset = []) {
    if (columns.value.length && !over) return false
    over = true
    columns.value = []
    const first = waitFor()
    const codes = presetCodes(preset)
    // Load all levels of the preset at the same time: one after another is slow on a weak network.
    codes.slice(0, deepest() - 1).forEach((regionCode, at) => levelBelow({ regionCode, regionLevel: at + 1 }))
    const rows = await first
    if (!rows) return false
    columns.value = [{ rows }]
    for (const [at, code] of codes.entries()) {
      const row = columns.value[at].rows.find(({ regionCode }) => regionCode === code)
      const result = row && (await tap(at, row))
      if (result === 'next') continue
      // The picker was closed or the level failed to load. After a tap by the user, `over` is already false.
      over &&= !!row && !result
      return result === 'done'
    }
    over = false
    return false
  }

  return reactive({
    columns,
    /** The chosen regions. Until the choice is complete, the last one is "请选择". */
    places: computed<Place[]>(() =>
      (columns.value.length ? columns.value : [{ chosen: undefined }]).map(({ chosen }) =>
        chosen ? { code: chosen.regionCode, name: chosen.regionName } : { code: '', name: '请选择' },
      ),
    ),
    /** Code of the region whose next level is loading. Empty for the first level, null if nothing is loading. */
    waiting,
    start,
    tap(at: number, row: Region) {
      over = false
      return tap(at, row)
    },
    stop,
    /** Makes the next `start` load the first level again and select its preset. */
    forget() {
      over = true
      levels.delete('')
    },
  })
}
