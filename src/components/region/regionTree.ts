import { computed, reactive, shallowRef } from 'vue'
import type { Region } from '@/api/system/front/region'
import { reportFailure } from '@/utils/request'

/** One chosen level, as the picker hands it back. */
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
 * Choosing a place one region level after the other. Each level is fetched once; a late answer is kept, but
 * only the row that was tapped last goes on.
 */
export function useRegionChoice(deepest: () => number, load: (parent?: Parent) => Promise<Region[]>) {
  const columns = shallowRef<Column[]>([])
  const waiting = shallowRef<string | null>(null)
  const levels = new Map<string, Promise<Region[]>>()
  let turn = 0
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

  /** "done" completes the choice, "next" opens the next level, nothing when the row leads nowhere now. */
  async function tap(at: number, row: Region): Promise<'next' | 'done' | undefined> {
    stop()
    const isDeepest = row.regionLevel >= deepest()
    const next = isDeepest ? [] : await waitFor(row)
    if (!next) return
    // The first level alone never makes an address, even where nothing lies below it.
    const opens = next.length > 0 || (at === 0 && !isDeepest)
    const { rows } = columns.value[at]
    columns.value = [...columns.value.slice(0, at), { rows, chosen: row }, ...(opens ? [{ rows: next }] : [])]
    return opens ? 'next' : 'done'
  }

  /** Loads the first level and walks down the preset, unless an earlier choice is still there; true when that completes it. */
  async function start(preset: Preset = []) {
    if (columns.value.length && !over) return false
    over = false
    columns.value = []
    const first = waitFor()
    const codes = presetCodes(preset)
    // All levels of the preset at once: on a slow network their waits would add up.
    codes.slice(0, deepest() - 1).forEach((regionCode, at) => levelBelow({ regionCode, regionLevel: at + 1 }))
    const rows = await first
    if (!rows) return false
    columns.value = [{ rows }]
    for (const [at, code] of codes.entries()) {
      const row = columns.value[at].rows.find(({ regionCode }) => regionCode === code)
      const result = row && (await tap(at, row))
      if (result !== 'next') return result === 'done'
    }
    return false
  }

  return reactive({
    columns,
    /** The chosen levels; while the choice is open the last one is "请选择". */
    places: computed<Place[]>(() =>
      (columns.value.length ? columns.value : [{ chosen: undefined }]).map(({ chosen }) =>
        chosen ? { code: chosen.regionCode, name: chosen.regionName } : { code: '', name: '请选择' },
      ),
    ),
    /** Code of the row whose next level is on its way; empty for the first level, null when nothing is. */
    waiting,
    start,
    tap,
    stop,
    /** The next start fetches the first level anew and applies its preset. */
    forget() {
      over = true
      levels.delete('')
    },
  })
}
