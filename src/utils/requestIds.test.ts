import { expect, test } from 'vitest'
import { clearMemberStorage, storage } from '@/platform/storage'
import { requestIds } from './requestIds'

test('an id lasts through refusals and a new login until a success, and is no other member’s', async () => {
  let made = 0
  const { withRequestId } = requestIds('req_', (scope, target) => `${scope}:${target}:${++made}`)
  async function sentBy(memberId: number, state: number) {
    clearMemberStorage()
    storage.set('userInfo', { memberId })
    return (await withRequestId('job', '', async (data) => ({ state, data }))).data
  }
  expect(await sentBy(1, 255)).toBe('job:new:1')
  expect(await sentBy(2, 200)).toBe('job:new:2')
  expect(await sentBy(1, 200)).toBe('job:new:1')
  expect(await sentBy(1, 200)).toBe('job:new:3')
})
