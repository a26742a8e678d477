import { expect, test, vi } from 'vitest'
import { router } from '@/platform/page'
import { storage } from '@/platform/storage'
import appEvent from './app-event'
import { toHostOrBack } from './hostReturn'

test('inside a host app, "back" from a page opened aside returns to the form below it', () => {
  const closeHost = vi.spyOn(appEvent, 'closeWebViewQel').mockReturnValue()
  storage.set('saveAppInfo', { fromQelApp: true, mobileType: 'android' })
  const form = router.relaunch('/seller_goods/index/add')
  const aside = router.navigate('/seller_order/detail?orderSn=7', { aside: true })
  router.navigate('/seller_im/chatDetail?memberId=1')
  toHostOrBack()
  expect(router.current).toBe(aside)
  toHostOrBack()
  expect(router.current).toBe(form)
  expect(closeHost).not.toHaveBeenCalled()
  toHostOrBack()
  expect(closeHost).toHaveBeenCalledOnce()
})
