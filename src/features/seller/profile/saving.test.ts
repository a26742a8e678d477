/*
 * Checks what the seller sees when a save, a deletion or a switch is accepted, refused or never
 * answered. Stub answers for these three cases are fed in a chosen order. Timers are fake, so
 * toast and page delays pass only when a test advances them.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { ref } from 'vue'
import { TransportFailure } from '@/platform/http'
import { onPage } from '@/platform/page/testing'
import { shownToast } from '@/platform/ui/shown'
import type { Answer } from '@/utils/request'
import { TOAST_MS, useRemoval, useSave, useSavedSwitch } from './saving'

const saved = async (): Promise<Answer> => ({ code: 200, msg: '成功', data: { msg: '已保存' } })
const refused = async (): Promise<Answer> => ({ code: 255, msg: '不行', data: null })
/**
 * Built from the prototype, so it passes `instanceof TransportFailure` without running the
 * constructor.
 */
const lost = (): Promise<Answer> => Promise.reject(Object.create(TransportFailure.prototype))

beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

test.each([
  ['saved', [saved], 1, '已保存'],
  ['refused', [refused], 1, '不行'],
  ['lost', [lost], 0, '网络不给力，请稍后再试'],
  ['lost twice', [lost, lost], 0, '网络不给力，请稍后再试'],
  ['saved, then lost', [saved, lost], 1, '网络不给力，请稍后再试'],
])('a switch only moves back if no response arrives: %s', async (_, answers, end, text) => {
  const position = ref(0)
  // `shift` empties this copy; emptying `answers` itself would make the `map` below skip calls.
  const coming = [...answers]
  const change = useSavedSwitch(position, () => coming.shift()!())
  // With two answers, both changes start before either response: the first asks for 1, the second,
  // seeing 1, asks for 0. In "saved, then lost" the saved 1 is what remains.
  await Promise.all(answers.map(() => change(1 - position.value)))
  expect([position.value, shownToast.value?.text]).toEqual([end, text])
})

test.each([
  ['saved', saved, true, 1],
  ['refused', refused, true, 0],
  ['lost', lost, false, 0],
])(
  'a delete dialog closes after the response was shown, or at once without a response: %s',
  async (_, answer, waits, reloads) => {
    const reload = vi.fn()
    const removal = onPage(() => useRemoval<number>(answer, reload)).result
    removal.ask(1)
    void removal.confirm()
    // Enough for the promises to settle, yet far short of `TOAST_MS`.
    await vi.advanceTimersByTimeAsync(10)
    expect(removal.show).toBe(waits)
    await vi.advanceTimersByTimeAsync(TOAST_MS)
    expect([removal.show, removal.busy, reload.mock.calls.length]).toEqual([false, false, reloads])
  },
)

test('the response for one row does not close the delete dialog of another', async () => {
  const remove = vi.fn(saved)
  const removal = onPage(() => useRemoval<number>(remove, vi.fn())).result
  removal.ask(1)
  void removal.confirm()
  // Row 1 is still being deleted here. Its end must leave `show` alone, because `chosen` is 2 by
  // then.
  removal.show = false
  removal.ask(2)
  expect(removal).toMatchObject({ show: true, chosen: 2, busy: false })
  await vi.advanceTimersByTimeAsync(TOAST_MS)
  expect(removal.show).toBe(true)
  void removal.confirm()
  expect(remove.mock.calls).toEqual([[1], [2]])
})

test('a form can be submitted again after a failure, but not after a success while the page closes', async () => {
  const send = vi.fn(saved).mockImplementationOnce(lost).mockImplementationOnce(refused)
  const save = onPage(() => useSave({ send, afterMs: TOAST_MS })).result
  // Taps 1 to 3 are lost, refused and saved. Fake time stands still, so the page has not left yet
  // and taps 4 and 5 send nothing.
  for (let taps = 0; taps < 5; taps++) await save()
  expect(send).toHaveBeenCalledTimes(3)
})
