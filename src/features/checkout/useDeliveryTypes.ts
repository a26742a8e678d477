import { orderOperateCheckoutDeliveryType } from '@/api/business/front/orderOperate'
import { rowsOf, sayNothing } from '@/utils/request'
import { delivery, goodsPrint, isTable, kind, packetKind, stageOf, type Order } from './order'
import type { usePricing } from './usePricing'

/**
 * Answers how the order may reach the buyer, and begins with the first way that fits. Asks again for as long as
 * nothing is known; a choice that is still allowed stays.
 */
export function useDeliveryTypes(order: Order, { deliver }: ReturnType<typeof usePricing>) {
  let asking: Promise<string[]> | undefined

  async function ask(): Promise<string[]> {
    const { preParam, allData } = order
    const goods = goodsPrint(order)
    const products = allData.storeGroupList.flatMap((group) => group.productList)
    const asked = {
      productIdList: products.map((row) => row.productId),
      ...(preParam.qrCodeId && { qrCodeId: parseInt(preParam.qrCodeId, 10) }),
    }
    // The balance keeps the way that was chosen with the deposit, also when its goods are no longer sold.
    const before = stageOf(allData) === 'balance' && allData.userDeliveryType
    const allowed = before ? [before] : await rowsOf(orderOperateCheckoutDeliveryType(asked)).catch(sayNothing)
    if (goods !== goodsPrint(order)) return ask()
    if (!allowed) return []
    // What is virtual can still be served at a table.
    const isVirtual = (Number(preParam.isVirtualGoods) || (!isTable(order) && order.isVG)) === kind.VIRTUAL
    // What red packets pay has no address to go to.
    const offered = allowed.map(String).filter((type) => !packetKind(order) || type === delivery.PICKUP)
    const types = isVirtual ? [delivery.PICKUP] : offered
    const chosen = types.find((type) => type === order.choices.userDeliveryType)
    if (!(await deliver(before ? String(before) : (chosen ?? types[0] ?? '')))) return []
    order.userDeliveryTypeResult = types
    return types
  }

  return async function deliveryTypes(): Promise<string[]> {
    if (order.userDeliveryTypeResult?.length) return order.userDeliveryTypeResult
    asking ??= ask().finally(() => (asking = undefined))
    return asking
  }
}
