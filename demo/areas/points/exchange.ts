import { cents, refuse, sameId, type Ask } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import { RATE } from './points'

export function pointsProduct(world: World, productId: unknown) {
  for (const goods of world.pointsGoods) {
    const product = goods.products.find((one) => sameId(one.productId, productId))
    if (product) return { goods, product }
  }
  refuse(255, '商品不存在')
}

/** Returns the requested goods, product and number. Refuses if they are not available. */
export function wanted({ world, data }: Ask) {
  const { goods, product } = pointsProduct(world, data.productId)
  const number = Number(data.number)
  const stop = (state: number, stateValue: string) => refuse(267, stateValue, { state, stateValue, productList: [] })
  if (!Number.isInteger(number) || number < 1) refuse(255, '兑换数量不正确')
  if (goods.state !== 3) stop(2, '商品已下架')
  if (product.productStock < number) stop(3, '商品库存不足')
  return { goods, product, number }
}

/** Prices an exchange. Offers to pay a quarter, half, three quarters or all of it in points, and the rest in money. */
export function priceExchange(call: Ask, member: Member, useIntegral?: unknown) {
  const { goods, product, number } = wanted(call)
  const all = product.integralPrice * number
  const steps = [...new Set([1, 2, 3, 4].map((quarter) => Math.ceil((all * quarter) / 4 / RATE) * RATE))]
  const integralList = steps.filter((step) => step <= member.integral)
  const integral = Math.min(all, Number(useIntegral ?? integralList.at(-1) ?? 0))
  if (!Number.isInteger(integral) || integral < 0) refuse(255, '积分数量不正确')
  const cashAmount = (cents(product.cashPrice) * number + cents((all - integral) / RATE)) / 100
  return { goods, product, number, integral, cashAmount, integralList }
}

export type Exchange = Omit<ReturnType<typeof priceExchange>, 'integralList'>
