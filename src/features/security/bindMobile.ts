import { router } from '@/platform/page'
import { modal } from '@/platform/ui'
import { NO_MOBILE } from './rules'

export const goBindModile = () => router.navigate('/user_middle/public/bindMobile?source=account')

/** Tells members without a mobile number that they need one, and offers to bind it. */
export async function offerBinding() {
  if (await modal({ title: '提示', content: NO_MOBILE, cancelText: '返回', confirmText: '前往绑定' })) goBindModile()
}
