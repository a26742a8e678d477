/*
 * Fills the world with after-sale cases by playing the real steps on new orders, so states, logs
 * and order states agree with each other. Each case starts in the past and moves on hourly. The
 * payment channel setting decides how a platform decision ends, so makeCases switches it between
 * groups of cases.
 */
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import type { Order } from '../order/records'
import { order } from '../order/seed'
import { HOUR } from '../../core'
import { openCases, play, type Play } from './steps'

const FRIEND = 1002
const TOLD: Record<number, [reason: string, words: string]> = {
  1: ['质量问题', '打开包装就发现有破损，照片附上。'],
  2: ['发错货', '规格发错了，麻烦换一件。'],
  3: ['与网店协商一致退款', ''],
}

/** Opens an after-sale case for all pieces of an order's first line, then takes one of the `steps` per hour. */
export function seedCase(world: World, of: Order, afsType: number, steps: Play[] = [], hoursAgo = 20) {
  const [line] = of.lines
  const [applyReasonContent, afsDescription] = TOLD[afsType]
  const applyImageList = afsType === 3 ? [] : [line.productImage]
  const at = Date.now() - hoursAgo * HOUR
  const asked = { afsType, applyReasonContent, afsDescription, applyImageList }
  const [one] = openCases(world, of, [{ line, pieces: line.productNum }], asked, at)
  // The first step comes an hour after the application: with hoursAgo 20, at 19 hours ago. There
  // should be fewer steps than hours, or the last ones lie in the future.
  steps.forEach((step, count) => play(world, one, step, at + (count + 1) * HOUR))
  return one
}

const gift = (receiveMemberId: number): Partial<Order> => ({
  giftOrderType: 2,
  gift: {
    giftState: 5,
    coverPath: '',
    blessingNotes: '一点心意',
    receiveMemberId,
    giveTime: '',
    receiveTime: '',
    exchangeTime: '',
  },
})

const RETURNED: Play[] = ['agree', 'send', 'receive']

/** Adds cases of every kind, in all states but 102 (待商家收货). */
export function makeCases(world: World) {
  // Refund-only cases get an order in state 20 and the others one in state 30, because openCases
  // refuses returns and exchanges for an order that has not been sent.
  const add = (name: string, afsType: number, steps: Play[], more: Partial<Order> = {}) =>
    seedCase(world, order(world, [name], 60, afsType === 3 ? 20 : 30, more), afsType, steps)
  const channel = world.settings.pay_channel_type
  // With '0' the platform's decision ends the case at once, in 300 or 302.
  world.settings.pay_channel_type = '0'
  for (const name of ['井盐', '带壳花生', '咸鸭蛋', '楠竹筷子', '手工桃酥']) add(name, 3, ['agree', 'refund'])
  add('高山云雾绿茶', 3, ['withdraw'])
  add('散养土鸡蛋', 3, ['refuse', 'intervene', 'reject'])
  add('五常稻花香新米', 3, ['refuse'])
  add('高粱扫帚', 3, ['agree'])
  add('古法压榨菜籽油', 3, [], { cashbackPaid: 13.8 })
  add('老粗布棉袜', 3, [])
  add('手编竹篮', 1, [...RETURNED, 'refund'])
  add('楠竹筷子', 1, RETURNED)
  add('千层底手工布鞋', 2, ['agree'])
  add('大号黑胶雨伞', 1, ['agree'])
  add('高山云雾绿茶', 1, [])
  add('山野土蜂蜜', 1, ['agree'], gift(FRIEND))
  add('手工桃酥', 1, ['agree'], { ...gift(OWNER), memberId: FRIEND })
  // With '1' the decision waits for the trade password, so these two cases stop in 305 and 306.
  world.settings.pay_channel_type = '1'
  add('咸鸭蛋', 3, ['agree', 'refund'])
  add('高粱扫帚', 1, [...RETURNED, 'reject'])
  world.settings.pay_channel_type = channel
}
