import { orderOperateUpdateAddress } from '@/api/business/front/orderOperate'
import type { OrderAddress } from '@/api/member/front/memberAddress'
import { router, usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { modal, toast } from '@/platform/ui'
import { $back } from '@/utils/navigation'
import { accepted, Refusal, reportFailure } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

/**
 * Values of `source` in the query. They say what a tap on an address does. 1 returns the address to the page below.
 * 2 (from an order list or a chat) and 3 (from an order's page) change the address of the order. Without `source`, a tap
 * does nothing.
 */
const PICK = 1
const CHANGE_ORDER = 2
const CHANGE_ORDER_BELOW = 3

const BACK_MS = 1500
/** Stores the new address of an order for the chat about it. */
const CHAT_ADDRESS = memberStorage('chatUpdateAddress')

function report(failure: unknown) {
  if (!(failure instanceof Refusal && failure.message)) return reportFailure(failure)
  void modal({ title: '温馨提示', content: failure.message, showCancel: false })
}

/** Returns the handler for a tapped address. It gives the address to the page below, or stores it in the order. */
export function useAddressChoice() {
  const page = usePage()
  const { orderSn = '' } = page.query
  const source = Number(page.query.source) || 0

  const changeOrder = useSubmit(
    async (address: OrderAddress) => {
      const about = `${address.memberName} ${address.addressAll}${address.detailAddress}`
      if (!(await modal({ title: '提示', about, content: '确认修改地址?' }))) return
      const { msg } = await page.wait(accepted(orderOperateUpdateAddress({ orderSn, addressId: address.addressId })))
      if (source === CHANGE_ORDER && Number(page.query.fromChat)) storage.set(CHAT_ADDRESS, address)
      toast(msg ?? '')
      return page.leave(undefined, BACK_MS)
    },
    { report },
  )

  return function checkAddress(address: OrderAddress) {
    if (source === CHANGE_ORDER || source === CHANGE_ORDER_BELOW) return changeOrder(address)
    if (source !== PICK) return
    router.below?.exposed.changeAddress?.(address)
    $back()
  }
}
