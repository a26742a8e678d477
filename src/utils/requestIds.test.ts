import { expect, test } from 'vitest'
import { clearMemberStorage, storage } from '@/platform/storage'
import { requestIds } from './requestIds'

test('the same contents keep their request id until a success; other contents or members get a new one', async () => {
  let made = 0
  const { withRequestId } = requestIds('req_', (scope, target) => `${scope}:${target}:${++made}`)
  async function sentBy(memberId: number, state: number, price = 1) {
    clearMemberStorage()
    storage.set('userInfo', { memberId })
    return (await withRequestId('job', '', { price }, async (data) => ({ state, data }))).data
  }
  expect(await sentBy(1, 255)).toBe('job:new:1')
  expect(await sentBy(2, 200)).toBe('job:new:2')
  expect(await sentBy(1, 255)).toBe('job:new:1')
  expect(await sentBy(1, 255, 2)).toBe('job:new:3')
  expect(await sentBy(1, 200, 2)).toBe('job:new:3')
  expect(await sentBy(1, 200, 2)).toBe('job:new:4')
  // The success of the second job does not end the id of the first one.
  expect(await sentBy(1, 255)).toBe('job:new:1')
})
