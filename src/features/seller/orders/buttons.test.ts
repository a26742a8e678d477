/*
 * Checks which buttons an order gets in the list and on its own page. Each row changes a few
 * fields of one paid order and compares the button texts, in order, for a given type of shop.
 */
import { expect, test } from 'vitest'
import type { OrderHead } from '@/api/business/seller/orderInfo'
import { barButtons, cardButtons } from './buttons'

/**
 * A physical order that is ready to send; rows override it, so an unlisted field keeps the value
 * here.
 */
const paid = {
  orderSn: '1',
  orderState: 20,
  isVirtualGoods: 1,
  userDeliveryType: 1,
  lockState: 0,
  isShowDeliverButton: true,
}
const texts = (buttons: { text: string }[]) => buttons.map(({ text }) => text).join(' ')

// List and page may differ for the same order: a lock removes delivery on the page but not in the
// list, and an undefined `isShowDeliverButton` does the opposite.
test.each<[Partial<OrderHead>, shop: number, card: string, bar: string]>([
  [{}, 1, '复制收货地址 发货', '发货'],
  [{}, 3, '', '发货'],
  [{ isShowDeliverButton: false }, 1, '', ''],
  [{ isShowDeliverButton: undefined }, 1, '', '发货'],
  [{ lockState: 1 }, 1, '复制收货地址 发货', ''],
  [{ isVirtualGoods: 4, userDeliveryType: 3 }, 1, '复制收货地址 发货', ''],
  [{ userDeliveryType: 2 }, 1, '确认核销', '确认核销'],
  [{ userDeliveryType: 2 }, 3, '', ''],
  [{ userDeliveryType: 2, isVirtualGoods: 2 }, 1, '复制收货地址 发货', '发货'],
  [{ isVirtualGoods: 5, useState: 1 }, 1, '取消订单 确认订单', '取消订单 确认订单'],
  [{ isVirtualGoods: 5, useState: 2, userDeliveryType: 2 }, 1, '确认核销', '确认核销'],
  [{ isVirtualGoods: 5, orderState: 40 }, 1, '', ''],
  [{ orderState: 30 }, 1, '复制收货地址 重新发货 查看物流', '重新发货 查看物流'],
  [{ orderState: 30 }, 3, '查看物流', '重新发货 查看物流'],
  [{ orderState: 30, userDeliveryType: 2 }, 1, '查看物流', '查看物流'],
  [{ orderState: 10 }, 1, '', ''],
])(
  'an order with %o in a shop of type %i has the buttons "%s" in the list and "%s" on its page',
  (more, shop, card, bar) => {
    const order = { ...paid, ...more }
    // The two chat buttons come first on each page, so `slice(2)` leaves the buttons that depend
    // on the order.
    expect([texts(cardButtons(order, shop)), texts(barButtons(order, shop).slice(2))]).toEqual([card, bar])
  },
)
