/*
 * Tests how `useSignIn` finds a guest by name, against a mocked search whose delays and failures
 * the tests control. The steps type a name or choose a guest, `lookUp` then decides, and
 * `meetingMember` and `isInvalid` hold the outcome.
 */
import { expect, test, vi } from 'vitest'
import { TransportFailure } from '@/platform/http'
import { router } from '@/platform/page'
import { onPage } from '@/platform/page/testing'
import { useSignIn } from './useSignIn'

/**
 * `vi.mock` is moved above the imports, so the state that its factory shares with the tests is
 * hoisted as well.
 */
const line = vi.hoisted(() => ({ isLost: false }))
/**
 * Each id equals the guest's index, on which the detail mock below relies. Two guests share a name
 * on purpose.
 */
const guests = ['王建国', '王建国', '王守田'].map((attendeeName, id) => ({ id, attendeeName }))

vi.mock('@/api/msg/front/metting', () => ({
  // The shorter the name, the later the response.
  async mettingSearch({ attendeeName }: { attendeeName: string }) {
    // One character waits 8 ms and three wait 0, so the answer for '王' arrives after the one for
    // '王守田' and must not replace it.
    await new Promise((later) => setTimeout(later, 12 - 4 * attendeeName.length))
    if (line.isLost) throw new TransportFailure('lost')
    return { state: 200, data: guests.filter((one) => one.attendeeName.includes(attendeeName)) }
  },
  mettingAttendeeDetail: async ({ meetingMemberId }: { meetingMemberId: number }) => ({
    state: 200,
    data: guests[meetingMemberId],
  }),
}))

const open = () => onPage(() => useSignIn(1), router.relaunch('/meet/index/index?id=1')!)

test.each([
  ['a unique full name shows the seat, even before the list has loaded', ['王', '王守田'], 2],
  ['a name that two guests have is refused', ['王建国'], undefined],
  ['a part of a name is refused', ['守田'], undefined],
  ['a guest chosen before the field was emptied is refused', [guests[2], ''], undefined],
  ['a tapped guest shows the seat, even if another has the same name', ['王建国', guests[1]], 1],
])('%s', async (_, steps, id) => {
  const { result, close } = open()
  // Nothing waits between the steps, so `lookUp` starts while searches are still running.
  for (const step of steps) typeof step === 'string' ? result.type(step) : result.choose(step)
  await result.lookUp()
  expect([result.meetingMember.value?.id, result.isInvalid.value]).toEqual([id, id === undefined])
  close()
})

test('if the search got no response, looking up the name searches again', async () => {
  const { result, close } = open()
  result.type('王建国')
  // Waits for the first list, so that the failed search happens with older rows present that lack
  // the new name.
  await vi.waitFor(() => expect(result.rows.value).toHaveLength(2))
  line.isLost = true
  result.type('王守田')
  await result.lookUp()
  // A lost response says nothing about the name, so there is no guest but the name is not marked
  // invalid either.
  expect([result.meetingMember.value, result.isInvalid.value]).toEqual([undefined, false])
  line.isLost = false
  // The name is not typed again, so `lookUp` has to repeat the search itself.
  await result.lookUp()
  expect(result.meetingMember.value?.id).toBe(2)
  close()
})
