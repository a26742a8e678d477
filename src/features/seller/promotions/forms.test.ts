/*
 * Checks the rules behind the promotion forms, lists and pickers. Stored records or typed strings
 * go in, and the tests look at the message that stops a save, the body that is sent, or the rows
 * that a picker hands back. `goods` builds the shared sample, with two SKUs at 50.00 and a stock
 * of 8, and `period` runs from 1 to 5 January 2030. The helpers named `filled` build a form whose
 * single entries the cases then spoil, so that a message can be traced to one entry.
 */
import { describe, expect, test, vi } from 'vitest'
import type { ActivityGoods } from '@/api/promotion/seller/activity'
import type { CouponInfo } from '@/api/promotion/seller/coupon'
import type { FullDetail } from '@/api/promotion/seller/fullDiscount'
import { toast } from '@/platform/ui'
import { blankCoupon, couponBody, couponMessage, goodsOfCoupon, readCoupon, zhekouInput } from './coupon/rules'
import { blankFull, fullBody, fullMessage, readFull } from './full/rules'
import {
  addStep,
  blankLadder,
  delStep,
  emptyValues,
  ladderBody,
  ladderMessage,
  setGoods,
  type LadderForm,
} from './ladder/rules'
import { actionsOf, askedFilter, LISTS } from './lists/kinds'
import { chosenRows } from './picker/kinds'
import { blankPresale, checkPresale, pickedForPresale, presaleBody } from './presale/rules'
import { keptPeriod, meansDiscounts } from './rules'
import { blankSpell, inputChange, pickedForSpell, spellBody, spellMessage } from './spell/rules'

// Only `toast` and `modal` are replaced. The spread keeps the module's other exports real, so that
// the rules under test can still import them.
vi.mock('@/platform/ui', async (original) => ({
  ...(await original<object>()),
  toast: vi.fn(),
  // The answer to a question is fixed to false, so the discount test below can tell its outcomes
  // apart: ['90', ''] still gives true.
  modal: async () => false,
}))

/**
 * The day is padded to two digits and starts at midnight unless a time is given: `day(4)` is
 * '2030-01-04 00:00:00'.
 */
const day = (date: number, time = '00:00:00') => `2030-01-${String(date).padStart(2, '0')} ${time}`
const period = [day(1), day(5)]
/**
 * Product ids are derived from the goods id: goods 1 has the SKUs 11 and 12, goods 2 has 21 and
 * 22. `more` is spread last, so it can replace even the SKU list.
 */
const goods = (goodsId: number, more: Partial<ActivityGoods> = {}): ActivityGoods => ({
  goodsId,
  goodsName: `商品${goodsId}`,
  seckillProductVOList: [1, 2].map((at) => ({
    productId: goodsId * 10 + at,
    specValues: `${at}斤`,
    productPrice: '50.00',
    productStock: 8,
  })),
  ...more,
})

test('a period that does not end after its start is dropped with a message', () => {
  expect(keptPeriod(period)).toEqual(period)
  expect(keptPeriod(['', null])).toEqual([])
  // Must stand before the faulty period: it proves that missing dates are dropped silently. Equal
  // dates do cause a message, so the end has to be strictly later.
  expect(toast).not.toHaveBeenCalled()
  expect(keptPeriod([day(1), day(1)])).toEqual([])
  expect(toast).toHaveBeenCalledWith('结束时间应大于开始时间', { duration: 2000 })
})

// An empty entry does not count against the list, while a single 9 or 0 is enough to turn the
// result to false.
test.each([
  [['90', ''], true],
  [['90', '9'], false],
  [['0'], false],
])('the discounts %j are saved without a warning: %s', async (discounts, isSure) =>
  expect(await meansDiscounts(discounts)).toBe(isSure),
)

// The expected actions stand in the key order of `ACTIONS`. State 9 is in none of the offers, so
// only copying remains.
test.each([
  ['fullcut', 2, 'copy del invalid'],
  ['discountYuan', 2, 'copy del'],
  ['stepGroup', 3, 'copy team invalid'],
  ['coupon', 1, 'copy update del'],
  ['coupon', 2, 'copy del'],
  ['spell', 2, 'copy invalid'],
  ['preSell', 1, 'copy update publish del'],
  ['preSell', 9, 'copy'],
] as const)('the %s list offers for state %i: %s', (kind, state, actions) => {
  expect(actionsOf(LISTS[kind], String(state)).join(' ')).toBe(actions)
})

test('the list of group buys sends an empty state filter, the list of ladder groups sends none', () => {
  // The typed name replaces the empty default, because the filter is spread after the defaults.
  expect(askedFilter(LISTS.spell, { spellName: '笋' })).toEqual({ spellName: '笋', state: '' })
  expect(askedFilter(LISTS.stepGroup, {})).toEqual({})
})

test('a picker adds the selected goods to those of the form, or replaces them', () => {
  const [a, b, c] = [1, 2, 3].map((id) => goods(id))
  // Goods 1 has a typed name here, which shows whether a result holds the listed row or the form's
  // own.
  const given = [goods(1, { goodsName: 'typed' }), b]
  // Id 9 is ticked but is neither listed nor in the form, so it must not produce a row.
  const ticked = new Set(['1', '3', '9'])
  // Goods 2 is not ticked but stays, because the form already has it. Goods 1 comes back as the
  // listed row, without the typed name.
  expect(chosenRows('keep', [c, a, b], ticked, given)).toEqual([c, a, b])
  // Goods 2 is dropped, and goods 1 comes back as the form's row, so that what was typed survives.
  // The order is that of the list.
  expect(chosenRows('replace', [c, a, b], ticked, given)).toEqual([c, given[0]])
  // Goods 1 is ticked and in the form, but it is not listed, so it is left out.
  expect(chosenRows('replace', [c], ticked, given)).toEqual([c])
})

test('a full discount reports its first missing entry; saving keeps gifts, and coupons that the form hides', () => {
  expect(fullMessage(blankFull())).toBe('请选择活动时间')
  // A threshold of 0 counts as filled in, so the first message is about the empty benefit of the
  // second level.
  const ruleList = [
    { fullValue: 0, minusValue: 5, couponList: [{ couponId: 7 }], giftList: [goods(4)] },
    { fullValue: '100', minusValue: '' },
  ]
  const form = readFull({ fullName: '满减', startTime: day(1), endTime: day(5), ruleList } as FullDetail)
  expect(fullMessage(form)).toBe('请输入二级优惠内容')
  // The second level has neither coupon nor gift and sends empty strings instead of leaving the
  // keys out.
  expect(JSON.parse(fullBody(form).ruleJson)).toMatchObject([
    { sendCouponIds: 7, sendGoodsIds: 4, sendIntegral: 0 },
    { sendCouponIds: '', sendGoodsIds: '' },
  ])
})

describe('coupon', () => {
  // A discount coupon: its `publishValue` of 85 ends up in the form's `zhe`. The last expectation
  // turns it into type 1, whose value ends up in `jianmian`.
  const stored = {
    ...{ couponName: '券', couponType: 2, publishValue: 85, limitQuota: 0, limitReceive: 0, publishNum: 9, useType: 1 },
    ...{ publishType: 1, publishStartTime: day(1), publishEndTime: day(5), effectiveTimeType: 2, cycle: 7 },
  } as CouponInfo

  test('a copied coupon has no name and no periods; an edited one is sent back unchanged, with all goods', () => {
    expect(readCoupon(stored, [], false)).toMatchObject({ couponName: '', claimPeriod: [], zhe: '85', cycle: '7' })
    const body = couponBody(readCoupon(stored, [goods(2), goods(1)], true))
    // The stored limits of 0 come back differently: `limitQuota` as '' and `limitReceive` as '0'.
    // The goods ids keep the given order, 2 before 1.
    expect(body).toMatchObject({
      publishValue: '85',
      limitQuota: '',
      limitReceive: '0',
      useTimeType: 2,
      goodsIds: '2,1',
      publishEndTime: day(5),
    })
    // The stored record has no random amount, so the key must be absent and not merely empty.
    expect(body).not.toHaveProperty('randomMin')
    expect(readCoupon({ ...stored, couponType: 1, publishValue: 10 }, [], false)).toMatchObject({
      jianmian: '10',
      zhe: '',
    })
  })

  test('all goods of a coupon are loaded, even if they fill more than one page', async () => {
    // Twelve goods exceed the ten that the stub returns when a request names no page size, so
    // relying on that default would fail here.
    const all = Array.from({ length: 12 }, (_, at) => goods(at))
    vi.stubGlobal('fetch', async (url: string) => {
      // The base address only lets `URL` parse a relative address; nothing is requested from it.
      const pageSize = Number(new URL(url, 'https://shop.test').searchParams.get('pageSize')) || 10
      return new Response(JSON.stringify({ state: 200, data: { list: all.slice(0, pageSize) } }))
    })
    expect(await goodsOfCoupon(7)).toHaveLength(12)
  })

  test('a coupon that an activity gives has no claim period and no limit per member', () => {
    // The limit of 1.5 would be refused for a coupon that members claim, as the table below shows.
    // With `publishType` 3 it is ignored and 0 is sent.
    const form = { ...blankCoupon(), publishType: 3, claimPeriod: period, limitReceive: '1.5' }
    expect(couponMessage(form)).toBeUndefined()
    expect(couponBody(form).limitReceive).toBe(0)
    expect(couponBody(form)).not.toHaveProperty('publishStartTime')
  })

  // The limit of 1.5 is reported although the period is missing too, so the limit's format is
  // checked first. A limit of 10 exceeds the 9 coupons issued, and an empty limit is accepted.
  test.each([
    ['1.5', [], '请输入正确的每人限领次数'],
    ['5', [], '请选择活动时间'],
    ['10', period, '每人限领次数不能超过发放总数'],
    ['', period, undefined],
  ])(
    'checking a limit of "%s" per member with the claim period %j returns %s',
    (limitReceive, claimPeriod, message) => {
      expect(couponMessage({ ...blankCoupon(), publishNum: '9', limitReceive, claimPeriod })).toBe(message)
    },
  )

  // 150 comes down to 100 and 0.5 goes up to 1, but '0' and '' pass through unchanged, so the
  // range does not hold for them.
  test('a typed discount is kept between 1 and 100', () =>
    expect(['150', '0.5', '0', ''].map(zhekouInput)).toEqual(['100', '1', '0', '']))
})

describe('ladder group', () => {
  // Builds a form with one ladder of two people. A SKU joins only if `prices` has an entry at its
  // index: ['40'] switches SKU 11 on and 12 off, and [] switches both off. `more` is assigned
  // last, so a longer `step` in it does not lengthen the prices.
  function filled(prices: string[], more: Partial<LadderForm> = {}) {
    const form = { ...blankLadder(), period, dinjin: '20' }
    // Goods 9 goes in first so that goods 1 has to replace it; a SKU of goods 9 left behind would
    // show up in the body.
    setGoods(form, goods(9))
    setGoods(form, goods(1))
    // Has to follow `setGoods`, which resets `step` to one empty ladder when the goods change.
    form.step = ['2']
    form.productList.forEach((sku, at) => Object.assign(sku, { isJoin: at in prices, stepPrice: [prices[at]] }))
    return Object.assign(form, more)
  }

  // A deposit equal to the lowest price passes: 20 against 20 gives no message. A discount of 4 on
  // the SKU's 50.00 makes 20, so 20.01 is too much. A discount of 0.5 would make 2.5, also below
  // the deposit, but the range is reported first.
  test.each([
    [['100', '20'], {}, undefined],
    [['100', '20'], { dinjin: '30' }, '预付定金须小于最低优惠价，最低优惠价目前是：20元'],
    [['100', '0'], {}, '请输入SKU规格为“2斤”的第一阶梯价格'],
    [['0.5'], { discountType: 2 }, '请填写1~10之间的数字'],
    [['9'], { discountType: 2 }, undefined],
    [['4'], { discountType: 2, dinjin: '20.01' }, '预付定金须小于最低优惠价，最低优惠价目前是：20元'],
    [[], {}, '请选择商品'],
  ])('checking a ladder group with the prices %j and the changes %j returns %s', (prices, more, message) =>
    expect(ladderMessage(filled(prices, more))).toBe(message),
  )

  // Equal neighbours pass, as 5 and 5 people or 35 and 35 show. Prices above the SKU's own 50.00,
  // such as 100 and 90, are accepted too. The optional fifth column is the discount type; rows
  // without it use prices.
  test.each([
    ['15,9', '40,35', '第二阶梯参团人数不能少于第一阶梯'],
    ['2,5,5', '40,35,35', undefined],
    ['2,5,10', '30,35,25', 'SKU规格为“1斤”的第二阶梯价格不能高于第一阶梯'],
    ['2,5', '100,90', undefined],
    ['2,5', '8,9', 'SKU规格为“1斤”的第二阶梯折扣不能高于第一阶梯', 2],
  ])(
    'checking ladders of %s people with the prices or discounts %s returns %s',
    (people, prices, message, discountType = 1) => {
      // The single '' switches on the first SKU alone; the next line then gives it one value for
      // each ladder.
      const form = filled([''], { step: people.split(','), discountType })
      form.productList[0].stepPrice = prices.split(',')
      expect(ladderMessage(form)).toBe(message)
    },
  )

  test('messages call a goods without specifications "默认", as the form does', () => {
    const form = filled([''], { step: ['2', '5'] })
    Object.assign(form.productList[0], { specValues: '', stepPrice: ['', ''] })
    expect(ladderMessage(form)).toBe('请输入SKU规格为“默认”的第一阶梯价格')
    form.productList[0].stepPrice = ['30', '35']
    expect(ladderMessage(form)).toBe('SKU规格为“默认”的第二阶梯价格不能高于第一阶梯')
  })

  test('choosing the same goods again adds its missing SKU, switched off', () => {
    const form = filled(['40'], { step: ['2', '5'] })
    // Leaves only SKU 11 in the form, with one price for each of the two ladders, so that SKU 12
    // is the missing one.
    form.productList = [{ ...form.productList[0], stepPrice: ['40', '35'] }]
    setGoods(form, goods(1))
    // The goods are the same, so the ladders are not reset, and the added SKU gets one empty value
    // for each of them.
    expect(form.step).toEqual(['2', '5'])
    expect(form.productList).toMatchObject([
      { productId: 11, isJoin: true, stepPrice: ['40', '35'] },
      { productId: 12, isJoin: false, stepPrice: ['', ''] },
    ])
  })

  test('changing from discounts to prices clears the values: 9折 does not become ¥9', () => {
    const form = filled(['9'], { discountType: 2 })
    emptyValues(form)
    // If the 9 had stayed, it would count as a filled-in price, and the message would be about the
    // deposit of 20 instead.
    expect(ladderMessage(Object.assign(form, { discountType: 1 }))).toBe('请输入SKU规格为“1斤”的第一阶梯价格')
  })

  test('a ladder group submits the switched-on SKUs of the last chosen goods, without deleted ladders', () => {
    const form = filled(['40'])
    // The form starts with one ladder. Two taps raise it to three, the maximum, and the third tap
    // changes nothing.
    for (let taps = 0; taps < 3; taps++) addStep(form)
    form.productList[0].stepPrice = ['40', '35', '30']
    // Removes the middle ladder, so 30 moves from third to second place and the third price is
    // sent as ''.
    delStep(form, 1)
    expect(ladderBody(form).ruleList).toHaveLength(2)
    expect(ladderBody(form).productList).toEqual([
      { productId: 11, advanceDeposit: '20', ladderPrice1: '40', ladderPrice2: '30', ladderPrice3: '' },
    ])
  })
})

describe('group buy', () => {
  // A value above its limit is set to that limit with a message: the stock to 8, the group price
  // to the SKU's 50.00, the leader price to the group price of 30. The text 'x' ends at 0, even
  // with a step of -1.
  test.each([
    ['spellStock', '9', 0, 8, '拼团库存不能大于商品库存'],
    ['spellStock', 'x', -1, 0, undefined],
    ['spellPrice', '50', 1, 50, '拼团价格不能大于原价'],
    ['spellPrice', '8.1', -1, 7.1, undefined],
    ['leaderPrice', '31', 0, 30, '团长优惠价不能高于拼团价格'],
  ] as const)('a %s of "%s", changed by %i, becomes %s', (field, typed, step, value, message) => {
    const sku = { ...pickedForSpell([goods(1)])[0].productList[0], spellPrice: 30, [field]: typed }
    // `inputChange` changes the SKU in place. The array is evaluated from left to right, so
    // `sku[field]` is read after the change.
    expect([inputChange(sku, field, step), sku[field]]).toEqual([message, value])
  })

  test('picking more goods keeps typed values; a SKU that the form did not have is added switched off', () => {
    // The goods are taken apart so that the form can hold them with the first SKU alone.
    const [{ productList, ...first }] = pickedForSpell([goods(1)])
    const typed = { ...productList[0], spellStock: 5, spellPrice: '30' }
    const picked = pickedForSpell([goods(2), goods(1)], [{ ...first, productList: [typed] }])
    // The result follows the picked order, so goods 1 come second. Goods 2 are new as a whole and
    // have both SKUs on; of goods 1, only SKU 12 is new.
    expect(picked.map((one) => one.productList.map(({ isSwitch }) => isSwitch))).toEqual([
      [true, true],
      [true, false],
    ])
    expect(picked[1].productList[0]).toEqual(typed)
  })

  test('a fixed group price is updated when the goods are picked again', () => {
    const listed = (teamProductPrice: number) =>
      goods(1, { goodsType: 2, seckillProductVOList: [{ productId: 11, productPrice: 50, teamProductPrice }] })
    const before = pickedForSpell([listed(45)])
    // Unlike a typed price, the 45 from the first pick must give way to the newly listed 40.
    expect(pickedForSpell([listed(40), goods(2)], before)[0].productList[0].spellPrice).toBe(40)
  })

  test('a group buy reports its faults one by one, and a consignment goods turns the leader price off', () => {
    const form = { ...blankSpell(), spellName: '团', period, spellLabelId: 1, cycle: '2', leaderIsPromotion: 1 }
    expect(spellMessage(form)).toBe('请选择参加活动商品')
    form.goodsList = pickedForSpell([goods(1)])
    expect(spellMessage(form)).toBe('请输入团队优惠价且大于0')
    // Goods 1 are as incomplete as before but get another message, because goods of type 2 turn
    // the leader price off.
    form.goodsList = pickedForSpell([goods(1), goods(2, { goodsType: 2 })])
    expect(spellMessage(form)).toBe('请输入拼团价且大于0')
    form.goodsList[0].productList.forEach((sku) => (sku.spellPrice = 30))
    expect(spellMessage(form)).toBe('代销商品“商品2”没有拼团价，不能参加活动')
    form.goodsList[1].productList.forEach((sku) => (sku.spellPrice = 30))
    // `flatMap` collects the same SKU objects that the form holds, so the changes below reach the
    // form.
    const skus = form.goodsList.flatMap(({ productList }) => productList)
    skus.forEach((sku, at) => (sku.spellStock = at ? '8' : 2.5))
    expect(spellMessage(form)).toBe('商品“商品1”规格“1斤”的拼团库存须为大于0的整数')
    // A SKU that is switched off is not checked, so its stock of 2.5 no longer stops the save.
    skus[0].isSwitch = false
    expect(spellMessage(form)).toBeUndefined()
    expect(spellBody(form).leaderIsPromotion).toBe(0)
    expect(JSON.parse(spellBody(form).goodsList)[0].leaderPrice).toBe('')
  })
})

test('a stored goods keeps its SKUs if the picker lists none', () => {
  const bare = goods(1, { seckillProductVOList: [] })
  const inSpell = pickedForSpell([goods(1)])
  expect(pickedForSpell([bare], inSpell)[0].productList).toEqual(inSpell[0].productList)
  const [{ productList }] = pickedForPresale([goods(1)])
  // A presale finds the kept SKUs on the goods themselves, whereas a group buy looks them up in
  // the former choice, its second argument.
  expect(pickedForPresale([{ ...bare, productList }])[0].productList).toEqual(productList)
})

describe('presale', () => {
  // Builds a valid presale with one SKU switched on. `more` changes the form and `prices` the SKU,
  // which is also returned because `checkPresale` may change it in place.
  function filled(more = {}, prices = {}) {
    const goodsList = pickedForPresale([goods(1)])
    const [sku, other] = goodsList[0].productList
    Object.assign(sku, { presellPrice: '50', firstMoney: '10', firstExpand: '10', presellStock: '8' }, prices)
    other.isSwitch = false
    const times = { period, remainPeriod: [day(5), day(7)], deliverTime: day(7) }
    return { sku, form: { ...blankPresale(1), presellName: '预', presellLabelId: 1, ...times, goodsList, ...more } }
  }

  // Touching times pass: the balance may start on day 5, when the deposit period ends, and
  // delivery may be on day 7, when the balance period ends. One minute before day 7 is refused.
  // Type 2 has no balance period here, so delivery is measured against day 5.
  test.each([
    [{}, undefined],
    [{ remainPeriod: [day(4), day(7)] }, '尾款开始时间必须大于定金结束时间'],
    [{ deliverTime: day(6, '23:59:00') }, '发货时间不能小于尾款结束时间'],
    [{ type: 2, remainPeriod: [], deliverTime: day(4) }, '发货时间不能小于活动结束时间'],
  ])('checking a presale with the times %j returns %s', (more, text) =>
    expect(checkPresale(filled(more).form)?.text).toBe(text),
  )

  // An expansion of 0 is not compared with the deposit of 10, although an expansion of 9 is
  // refused below.
  test('a stored presale without a deposit expansion (定金膨胀) can be saved again', () =>
    expect(checkPresale(filled({}, { firstExpand: 0 }).form)).toBeUndefined())

  // The fault decides which entry changes: the stock is lowered to 8, a price out of bounds is
  // emptied, and an expansion of 9 empties the deposit of 10, not the expansion. The default price
  // of 50 equals the SKU's own price and passes.
  test.each([
    [{ presellStock: '9' }, '1斤规格商品参加活动库存不能大于原商品库存8', { presellStock: 8 }],
    [{ presellPrice: '9' }, '预售价格必须大于预售定金', { presellPrice: '' }],
    [{ presellPrice: '100' }, '预售价格必须小于商品价格', { presellPrice: '' }],
    [{ firstExpand: '9' }, '预售定金必须小于定金膨胀金额', { firstMoney: '' }],
  ])('a SKU with %j stops saving with "%s" and is changed to %j', (prices, text, after) => {
    const { form, sku } = filled({}, prices)
    expect(checkPresale(form)?.text).toBe(text)
    expect(sku).toMatchObject(after)
  })

  test('a deposit expansion above the price is refused until the seller corrects it', () => {
    const { form } = filled({}, { firstExpand: '51' })
    // The second call shows that the first one left the 51 in place, so tapping again cannot get
    // past the check.
    for (const _ of ['a tap', 'another one']) expect(checkPresale(form)?.text).toBe('定金膨胀金额不能大于预售价格')
  })

  test('picking goods again keeps typed values and switches every SKU on', () => {
    const { form } = filled()
    // `filled` switched the second SKU off, so one SKU is sent at first and two after the goods
    // are picked again.
    expect(JSON.parse(presaleBody(form).goodsList)).toHaveLength(1)
    form.goodsList = pickedForPresale(form.goodsList)
    expect(JSON.parse(presaleBody(form).goodsList)).toMatchObject([{ presellPrice: '50' }, { presellPrice: '' }])
  })
})
