/*
 * Lets a seller browse the platform's seckill events and sign goods up for one of their stages.
 * Events come from world.seckills, while each sign-up is a separate Seckill record in
 * world.activities that carries the seckillId and stageId it belongs to. The listing answers find
 * those records again through signedUp, and a new one starts with the mark 'waiting' until it is
 * audited.
 */
import type * as calls from '@/api/promotion/seller/seckill'
import { goodsOf } from '../../../areas/goods/find'
import { limitIn } from '../../../areas/promotion/promotions'
import type { PlatformSeckill, Seckill } from '../../../areas/promotion/records'
import { goodsListOf, readSkus } from '../../../areas/seller/promotions/goods'
import {
  checkOverlap,
  labelNameOf,
  labelsOf,
  must,
  offeredLabel,
  wholeOf,
} from '../../../areas/seller/promotions/plans'
import { auditOf, isSignedUp, signedUp } from '../../../areas/seller/promotions/seckill'
import { paged, refuse, sameId, say, timeText, whole, type Answers, type Call } from '../../../core'

const AUDIT = { 1: '待审核', 2: '审核通过', 3: '审核不通过' }

/**
 * Leaves the stages out of the row and wraps the picture as a JSON string holding a one-element
 * array, the form in which banner is sent. joinState is true as soon as one sign-up exists in any
 * stage of the event.
 */
const rowOf = (call: Call, { stages: _, picture, ...seckill }: PlatformSeckill) => ({
  ...seckill,
  banner: JSON.stringify([{ imgUrl: picture }]),
  joinState: signedUp(call, seckill.seckillId).length > 0,
})

/**
 * A missing search name becomes the empty string, which every name includes, so all events are
 * listed.
 */
const named = (call: Call) =>
  call.world.seckills
    .filter(({ seckillName }) => seckillName.includes(call.data.seckillName ?? ''))
    .map((one) => rowOf(call, one))

const one = ({ world, data }: Call) =>
  world.seckills.find(({ seckillId }) => sameId(seckillId, data.seckillId)) ?? refuse(255, '活动不存在')

export default {
  'GET v3/promotion/seller/mobile/seckill/list': (call) => paged(call, named(call)),
  'GET v3/promotion/seller/mobile/joinSeckill/list': (call) =>
    paged(
      call,
      named(call).filter(({ joinState }) => joinState),
    ),
  'GET /v3/promotion/seller/mobile/seckill/datail': (call) => rowOf(call, one(call)),
  'GET v3/promotion/seller/seckillStage/list': (call) => paged(call, one(call).stages),
  'GET v3/promotion/seller/mobile/seckillStage/listJoined': (call) => ({
    list: whole(
      call,
      one(call).stages.filter(({ stageId }) => signedUp(call, call.data.seckillId, stageId).length),
    ),
  }),
  'GET v3/promotion/seller/mobile/seckillLabel/list': (call) => paged(call, labelsOf(call.world, 104)),
  'GET v3/promotion/seller/mobile/joinSeckill/goodsList': (call) => {
    const { world, data } = call
    const rows = signedUp(call, data.seckillId, data.stageId)
      .filter((entry) => sameId(auditOf(entry), data.state))
      .map((entry) => {
        // An entry covers a single goods, so only the first element of the list is used; its
        // productList holds the SKUs with their seckill figures.
        const [{ goodsName, goodsImage, productList }] = goodsListOf(world, entry, ({ productId, productStock }) => ({
          productStock,
          seckillPrice: entry.prices[productId],
          seckillStock: entry.stocks[productId],
          upperLimit: limitIn(entry, productId),
        }))
        // The status is 2 for a rejected entry whatever the state of its goods. Otherwise it is 1,
        // or 0 when the goods are in state 3.
        return {
          goodsName,
          mainImage: goodsImage,
          productVOList: productList,
          stateValue: AUDIT[auditOf(entry)],
          status: auditOf(entry) === 3 ? 2 : Number(goodsOf(world, entry.goodsId)!.state !== 3),
          labelName: labelNameOf(world, entry.labelId),
          endTime: entry.endTime,
        }
      })
    return { list: whole(call, rows) }
  },
  'POST v3/promotion/seller/mobile/seckill/joinSeckill': (call) => {
    const { world, data } = call
    const { seckillId, seckillName, stages, joinStartTime, joinEndTime } = one(call)
    const stage = stages.find(({ stageId }) => sameId(stageId, data.stageId)) ?? refuse(255, '请选择活动场次')
    const { stageId, startTime } = stage
    // Without an end time of their own, the goods stay on sale until the stage ends. A submitted
    // one may shorten that period but not extend it, as the range check below ensures.
    const endTime = data.endTime || stage.endTime
    // The sign-up window includes its start and excludes its end, so a request at exactly
    // joinEndTime is refused.
    must(joinStartTime <= timeText() && timeText() < joinEndTime, '不在报名时间内')
    must(startTime <= endTime && endTime <= stage.endTime, '商品秒杀结束时间须在活动场次之内')
    must(timeText() < endTime, '该场次已结束')
    must(data.goodsInfoList.length, '请选择要参与活动的商品')
    // One record is built per goods, each with its own SKU prices, stocks and limits. Goods
    // already signed up for this same stage are refused, while another stage of the event does not
    // count.
    const entries = data.goodsInfoList.map(({ productInfoList }): Seckill => {
      const skus = readSkus(call, productInfoList)
      const { goodsId } = skus.named
      must(
        !isSignedUp(signedUp(call, seckillId, stageId), goodsId),
        `“${goodsOf(world, goodsId)!.goodsName}”已参加本场秒杀`,
      )
      return {
        ...skus.named,
        ...{ seckillId, stageId, startTime, endTime },
        promotionId: world.newId(),
        promotionType: 104,
        promotionName: seckillName,
        mark: 'waiting',
        labelId: offeredLabel(world, 104, data.labelId),
        prices: skus.prices('seckillPrice', '活动价'),
        stocks: skus.stocks('seckillStock', '秒杀库存'),
        limits: skus.each(({ upperLimit }) => wholeOf(upperLimit, 0, '限购数量')),
        buyLimit: 0,
        stageProductId: world.newId(),
        remindMemberIds: [],
      }
    })
    // Every entry is checked before the first is stored, so one conflict refuses the whole request
    // and leaves world.activities unchanged.
    for (const entry of entries) checkOverlap(world, entry)
    world.activities.push(...entries)
    return say('报名成功，请等待审核')
  },
} satisfies Answers<typeof calls>
