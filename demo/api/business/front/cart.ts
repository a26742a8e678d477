/*
 * Answers the calls of the cart and of the gift basket, which is the cart with `cartType` 2. The
 * handlers pass the call and its member to the cart functions, which make the change. Most then
 * build a new `cartRecord`, so that the app can redraw the cart from the answer.
 */
import type * as calls from '@/api/business/front/cart'
import {
  addToCart,
  cartOf,
  cartRecord,
  changeCount,
  changePromotion,
  emptyInvalid,
  removeLines,
  selectLines,
  toLine,
} from '../../../areas/cart/cart'
import { say, type Answers, type Routes } from '../../../core'

export default {
  'GET v3/business/front/cart/cartList': (call) => cartRecord(call, call.member()),
  'POST v3/business/front/cart/add': (call) => {
    addToCart(call)
    return say(Number(call.data.cartType) === 2 ? '加入礼品篮成功！' : '加入购物车成功！')
  },
  'POST v3/business/front/cart/checkedCarts': (call) => {
    selectLines(call, call.member())
    return cartRecord(call, call.member())
  },
  'POST v3/business/front/cart/changeNum': (call) => changeCount(call, call.member()),
  'POST v3/business/front/cart/deleteCarts': (call) => {
    removeLines(call, call.member())
    return cartRecord(call, call.member())
  },
  'POST v3/business/front/cart/moveToCollection': (call) => {
    const member = call.member()
    const goodsIds = removeLines(call, member).map((line) => line.goodsId)
    // The set drops repeats and keeps the first place of an id. Moving goods 7 and 9 to a list of
    // 9 and 4 gives 7, 9, 4.
    member.followGoodsIds = [...new Set([...goodsIds, ...member.followGoodsIds])]
    return cartRecord(call, member)
  },
  'POST v3/business/front/cart/emptyInvalid': (call) => emptyInvalid(call, call.member()),
  'POST v3/business/front/cart/changePromotion': (call) => {
    changePromotion(call, call.member())
    return cartRecord(call, call.member())
  },
} satisfies Answers<typeof calls>

/**
 * The badge counts lines and not pieces, so one line of 5 pieces adds 1. Lines for which `toLine`
 * gives nothing are left out.
 */
export const untyped = {
  'GET v3/business/front/cart/cartNum': (call) =>
    cartOf(call, call.member()).filter((line) => toLine(call.world, line)).length,
} satisfies Routes
