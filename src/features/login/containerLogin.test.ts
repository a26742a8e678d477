import { expect, test, vi } from 'vitest'
import { onPage } from '@/platform/page/testing'
import { containerLogin } from './containerLogin'

test('a double tap in the partner’s app sends one login', async () => {
  const answer = ({ success }: { success(answer: object): void }) => void setTimeout(() => success({ code: 'c' }))
  vi.stubGlobal('JSBridge', {
    ready() {},
    setLocalGlobalData() {},
    getLoginCode: answer,
    getUserInfoCode: answer,
  })
  const sent: string[] = []
  vi.stubGlobal('fetch', async (url: string) => {
    sent.push(url)
    return Response.json({
      state: 200,
      code: 200,
      data: { openid: 'o', access_token: 'a', refresh_token: 'r', memberId: 7 },
    })
  })
  const { page } = onPage(() => {})
  await Promise.allSettled([containerLogin(page), containerLogin(page)])
  expect(sent.filter((url) => url.includes('huiMinLogin/login'))).toHaveLength(1)
})
