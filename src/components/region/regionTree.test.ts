/*
 * Runs `useRegionChoice` without a component, on a small tree of regions whose loader is a spy.
 * The tests call `start`, `tap`, `stop` and `forget` in different orders, and then compare the
 * chosen places, the returned step and the calls of the loader. Several tests overlap these calls,
 * because an answer that arrives late must not change the columns.
 */
import { describe, expect, it, vi } from 'vitest'
import type { Region } from '@/api/system/front/region'
import { useRegionChoice } from './regionTree'

/** Codes of the regions below each region. The length of a code is its level. */
const tree: Record<string, string[]> = {
  '': ['A', 'B', 'C'],
  A: ['Aa', 'Ab'],
  Aa: ['Aa1', 'Aa2'],
  Aa1: ['Aa1x'],
  Aa1x: ['Aa1xy'],
  Aa1xy: ['Aa1xyz'],
  B: ['Ba'],
  C: [],
}
/**
 * The level comes from the length of the code, so `Aa1` has level 3. Codes added to `tree` must
 * keep this rule.
 */
const row = (regionCode: string): Region => ({
  regionCode,
  regionName: `${regionCode}地`,
  regionLevel: regionCode.length,
})
/**
 * An empty code stands for the open level in which nothing is chosen yet.
 */
const places = (...codes: string[]) => codes.map((code) => ({ code, name: code ? `${code}地` : '请选择' }))
const preset = (...codes: (string | number)[]) => codes.map((code) => ({ code }))

function setup(deepest = 6) {
  // A region without an entry in `tree`, such as `Aa2`, loads as an empty list and so ends the
  // choice.
  const load = vi.fn(async (parent?: { regionCode: string }) => (tree[parent?.regionCode ?? ''] ?? []).map(row))
  return { load, choice: useRegionChoice(() => deepest, load) }
}

type Choice = ReturnType<typeof setup>['choice']

describe('useRegionChoice', () => {
  it.each<[string, number, (string | number)[], boolean, string[]]>([
    ['no regions', 6, [], false, ['']],
    [
      'all six levels',
      6,
      ['A', 'Aa', 'Aa1', 'Aa1x', 'Aa1xy', 'Aa1xyz'],
      true,
      ['A', 'Aa', 'Aa1', 'Aa1x', 'Aa1xy', 'Aa1xyz'],
    ],
    ['skipped levels', 6, ['A', 'Aa', 'Aa1', 0, '', 'Aa1xyz'], false, ['A', 'Aa', 'Aa1', '']],
    ['a city that does not exist', 6, ['A', 'Ba', 'Aa1'], false, ['A', '']],
    ['a last region that contains no others', 6, ['A', 'Aa', 'Aa2'], true, ['A', 'Aa', 'Aa2']],
    ['more levels than the picker offers', 3, ['A', 'Aa', 'Aa1', 'Aa1x'], true, ['A', 'Aa', 'Aa1']],
  ])('selects a preset with %s', async (_, deepest, codes, complete, chosen) => {
    const { choice, load } = setup(deepest)
    expect(await choice.start(preset(...codes))).toBe(complete)
    expect(choice.places).toEqual(places(...chosen))
    // Regions of the deepest level must not be asked for their children. With a depth of 3, `A`
    // and `Aa` are loaded, but `Aa1` is not.
    for (const [parent] of load.mock.calls) expect(parent?.regionCode.length ?? 0).toBeLessThan(deepest)
  })

  it('removes the lower levels when a higher one is chosen again, and loads no level twice', async () => {
    const { choice, load } = setup()
    await choice.start(preset('A', 'Aa', 'Aa1'))
    expect(await choice.tap(0, row('B'))).toBe('next')
    expect(choice.places).toEqual(places('B', ''))
    // The levels below `A` were loaded by the preset, so the tap on `A` must find them stored.
    load.mockClear()
    expect(await choice.tap(0, row('A'))).toBe('next')
    expect(load).not.toHaveBeenCalled()
    // `C` contains no regions, yet the result is "next", because a choice in the first column does
    // not complete an address.
    expect(await choice.tap(0, row('C'))).toBe('next')
  })

  it('opens the next level only for the last tapped row, and not after the picker has closed', async () => {
    const { choice } = setup()
    await choice.start()
    // Both taps start before either level has loaded. The tap on `B` raises the turn, so the rows
    // for `A` open nothing.
    const [slow, last] = [choice.tap(0, row('A')), choice.tap(0, row('B'))]
    expect(await Promise.all([slow, last])).toEqual([undefined, 'next'])
    // `Ba` has no children, so this tap would return "done" if `stop()` did not come before its
    // rows.
    const late = choice.tap(1, row('Ba'))
    choice.stop()
    expect(await late).toBeUndefined()
    expect(choice.places).toEqual(places('B', ''))
  })

  it('ignores a new preset until `forget()` is called', async () => {
    const { choice } = setup()
    await choice.start(preset('A'))
    // This call returns at once, because columns are on screen and the first preset has been dealt
    // with.
    await choice.start(preset('B'))
    expect(choice.places).toEqual(places('A', ''))
    choice.forget()
    await choice.start(preset('B'))
    expect(choice.places).toEqual(places('B', ''))
  })

  it.each([
    ['selects the preset again if the picker was closed', (choice: Choice) => choice.stop(), ['A', 'Aa', '']],
    ['keeps the region that the user has tapped', (choice: Choice) => choice.tap(0, row('B')), ['B', '']],
  ])('%s while the preset was loading', async (_, act, chosen) => {
    const { choice, load } = setup()
    // Loads both lists in advance, because the two one-time answers below replace the loader's
    // normal ones: the first for the provinces, the second for the cities of `A`.
    const [provinces, cities] = [await load(), await load(row('A'))]
    load.mockResolvedValueOnce(provinces).mockImplementationOnce(async () => {
      // Waits until the provinces are on screen, so that the action falls between the first level
      // and the second.
      await vi.waitFor(() => expect(choice.columns).toHaveLength(1))
      await act(choice)
      return cities
    })
    expect(await choice.start(preset('A', 'Aa'))).toBe(false)
    // After `stop()` this call selects the preset anew. After the user's tap it returns early and
    // leaves `B` in place.
    await choice.start(preset('A', 'Aa'))
    expect(choice.places).toEqual(places(...chosen))
  })

  it('changes nothing if loading fails, and loads again on the next tap', async () => {
    const { choice, load } = setup()
    await choice.start()
    load.mockRejectedValueOnce({ state: 500, msg: '系统繁忙' })
    expect(await choice.tap(0, row('A'))).toBeUndefined()
    expect(choice.places).toEqual(places(''))
    expect(choice.waiting).toBeNull()
    // The failed promise was removed from the stored levels. If it stayed, this tap would fail
    // again without a request.
    expect(await choice.tap(0, row('A'))).toBe('next')
  })
})
