/*
 * Checks the workbench rules on plain objects, without mocks: short paths, closed guides and the
 * next step for a profile.
 */
import { expect, test } from 'vitest'
import { guidesOf, profileStepOf, resolvePath, signatureOf } from './rules'

// The last row differs from a listed path just by its slash, and still finds nothing.
test.each([
  ['/ly/pay?orderId=8?more', '/ly/pay/index?orderId=8'],
  ['/ly/member/compare', '/ly/member/mine'],
  ['/ly/order/confirm?orderId=8', undefined],
  ['/ly/weekly/', undefined],
])('the short path %s opens %s', (path, address) => expect(resolvePath(path)?.address).toBe(address))

test('closed guides stay hidden for 30 days, unless one of them changes', () => {
  const guide = { seq: 1, title: '实名', minutes: 2 }
  const closed = (days: number) => ({ at: Date.now() - days * 86_400_000, signature: signatureOf([guide]) })
  // The second and third guides are filtered out before the comparison, so the signature of
  // `guide` alone has to match.
  const guides = [guide, { title: '完成首单撮合' }, { actionPath: '/ly/weekly' }]
  expect(guidesOf({ guides }, closed(29))).toEqual([])
  // The age must be below the limit, so at exactly 30 days the guides are back.
  expect(guidesOf({ guides }, closed(30))).toEqual([guide])
  expect(guidesOf({ guides: [{ ...guide, minutes: 3 }] }, closed(1))).toHaveLength(1)
})

test.each([
  [3, 1, { action: '去修改', summary: '驳回原因：头像' }],
  [5, 0, { action: '去补件', summary: '资料被退回，请按要求补充后重新提交' }],
  [0, 0, { action: '去补全' }],
  [1, 1, undefined],
])('in profile status %i with supplementRequired %i the next step is %o', (profileStatus, supplementRequired, step) => {
  // The spaces around the reason must not reach the summary, as the first row shows.
  const identity = { profileStatus, rejectReason: ' 头像 ' }
  expect(profileStepOf({ identity, progress: { supplementRequired } })).toEqual(step && expect.objectContaining(step))
})
