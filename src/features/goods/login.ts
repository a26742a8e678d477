import { ccbLoginErr } from '@/utils/bank'
import { globalData } from '@/utils/globalData'
import appEvent from '@/utils/app-event'
import { storage } from '@/platform/storage'
import type { Page } from '@/platform/page'

/** Has a guest sign in: by the host app that shows this one, else on the login page, which leads back here. */
export function toOpenLoginBox({ path, query }: Page) {
  if (storage.get('PAGE_SOURCE')?.platform === 'dravix') return appEvent.getSecretKey()
  if (globalData.ccbInfo?.ccbParamSJ) return void ccbLoginErr('请重新登陆！')
  void globalData.goLogin({ path, query })
}
