/*
 * Tests what `sendProfile` does when the save request for an audit submission gets no response: it
 * must look at the current profile to decide between success and failure.
 */
import { expect, test, vi } from 'vitest'
import { profileDetail, profileSave } from '@/api/zozorazor/ly'
import { TransportFailure } from '@/platform/http'
import { basicBody, basicFormOf, getPendingBasic, setPendingBasic } from './basic'
import { sendProfile } from './sendProfile'

vi.mock(import('@/api/zozorazor/ly'), async (original) => ({
  ...(await original()),
  profileDetail: vi.fn(),
  profileSave: vi.fn(),
}))

// The last column tells whether the call must fail. When it fails, the pending fields must still
// be there; when it counts as done, they must be gone.
test.each([
  ['is in audit, the submission counts as done', { profileStatus: 1 }, false],
  ['was returned and still is, the corrections are kept', { profileStatus: 1, supplementRequired: 1 }, true],
  ['is rejected, the corrections are kept', { profileStatus: 3 }, true],
])('if the response to a submission is lost and the profile %s', async (_, now, fails) => {
  const typed = basicBody(basicFormOf({ job: '教师' }))
  setPendingBasic(7, typed)
  vi.mocked(profileSave).mockRejectedValue(new TransportFailure(''))
  vi.mocked(profileDetail).mockResolvedValue({ state: 200, data: now })
  // The catch turns a rejection into the result, so one assertion covers both outcomes.
  const result = await sendProfile(7, typed, true).catch((failure) => failure)
  expect(result instanceof TransportFailure).toBe(fails)
  expect(getPendingBasic(7)).toEqual(fails ? typed : null)
})
