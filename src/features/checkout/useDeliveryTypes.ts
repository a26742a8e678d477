import { orderOperateCheckoutDeliveryType } from '@/api/business/front/orderOperate'
import { rowsOf, sayNothing } from '@/utils/request'
import { delivery, goodsPrint, isTable, kind, packetKind, stageOf, type Order } from './order'
import type { usePricing } from './usePricing'

/**
 * Returns a function that loads the allowed delivery types and selects the first one, unless the buyer's choice is
 * allowed. It sends no request if the types are already known.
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
    // A balance payment (尾款) keeps the delivery type of its deposit, even if the goods are no longer sold.
    const before = stageOf(allData) === 'balance' && allData.userDeliveryType
    const allowed = before ? [before] : await rowsOf(orderOperateCheckoutDeliveryType(asked)).catch(sayNothing)
    if (goods !== goodsPrint(order)) return ask()
    if (!allowed) return []
    // Virtual goods are always a pick-up. At a restaurant table, goods only count as virtual if the link says so.
    const isVirtual = (Number(preParam.isVirtualGoods) || (!isTable(order) && order.isVG)) === kind.VIRTUAL
    // Orders paid with red packets have no address, so they are always a pick-up.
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
