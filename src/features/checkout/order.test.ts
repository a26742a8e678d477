import { expect, test } from 'vitest'
import type { ConfirmRecord, ReserveField, StoreGroup } from '@/api/business/front/orderOperate'
import type { OrderAddress } from '@/api/member/front/memberAddress'
import type { Query } from '@/platform/page'
import { shownToast } from '@/platform/ui'
import { globalData } from '@/utils/globalData'
import { firstAddress } from './choices'
import { amountDue, newOrder, type Choices, type Order } from './order'
import { checkFields, confirmFields, payPlace, submitFields, successPlace, whitespaceFromHtml } from './requests'
import { checkPreMsg } from './reserves'
import { barParts, orderRows, shopRows, stepsOf } from './rows'

const coupon = { couponCode: 'c', discount: '5.00', couponType: 1, value: 5, couponName: '', checked: true }
const group: StoreGroup = {
  storeId: 7,
  storeName: '果园',
  productList: [{ productId: 11, goodsName: '苹果', image: '', buyNum: 2, price: '20.00', promotionType: 0 }],
  goodsAmount: '40.00',
  expressFee: '6.00',
  totalDiscount: '0.00',
  totalAmount: '40.00',
}
const address = { addressId: 3, isDefault: 1 } as OrderAddress

function orderOf(query: Query, answer: Partial<ConfirmRecord> = {}, choices: Partial<Choices> = {}): Order {
  const order = newOrder(
    query,
    { invoice_info: '', invoice_content: '', invoiceId: '' },
    { blessingNotes: '平安\n喜  乐' },
  )
  order.allData = { storeGroupList: [group], totalAmount: '46.00', ...answer }
  order.isVG = answer.isVirtualGoods ?? 1
  order.intRuleList = ['1', '100', '20', '10']
  Object.assign(order.choices, {
    orderAddress: address,
    userDeliveryType: order.choices.userDeliveryType || '1',
    ...choices,
  })
  return order
}

const one = { ifcart: '2', productId: '11', numbers: '2' }
const deposit = {
  promotionType: 103,
  presellInfo: { type: 1, presellState: 101, firstPrice: '5.00', secondPrice: '15.00', firstMoney: '10.00' },
}
const presold = { ...group, productList: [{ ...group.productList[0], promotionType: 103 }] }
const period = [{ useDate: '2026-05-01', periodPrice: '88.00' }]
const field: ReserveField = {
  reserveNameId: 1,
  reserveName: '电话',
  reserveType: 1,
  isRequired: 1,
  reserveValue: '13800138000',
}

/** Returns the wanted fields as the backend receives them: undefined values are not sent. */
const sent = (fields: object, wanted: object) => {
  const all = JSON.parse(JSON.stringify(fields))
  return Object.fromEntries(Object.keys(wanted).map((name) => [name, all[name]]))
}

/** Expected fields of the price, check and submit requests. `undefined`: the request does not contain the field. */
test.each<[string, Order, object, object, object]>([
  [
    'one product',
    orderOf({ ...one, isAloneBuy: 'true' }),
    {
      isCart: false,
      productId: '11',
      number: 2,
      addressId: 3,
      isAloneBuy: true,
      orderSn: '',
      giftBuy: undefined,
      spellTeamId: undefined,
    },
    { productPrice: '20.00', promotionId: '', promotionType: '' },
    { source: 3, productId: 11, number: 2, addressId: 3, promotionId: '', userDeliveryType: 1 },
  ],
  [
    'a cart',
    orderOf({ ifcart: '1' }),
    { isCart: true, productId: undefined },
    { isCart: true, productPrice: undefined },
    { isCart: true },
  ],
  [
    'a gift basket',
    orderOf({ ifcart: '1', giftBuy: '1' }),
    { isCart: false, giftBuy: 1 },
    { isCart: false },
    { isCart: false, addressId: undefined, blessingNotes: '平安<br/>喜&nbsp;&nbsp;乐', promotionType: undefined },
  ],
  [
    'a restaurant table',
    orderOf({ ifcart: '1', qrCodeId: '9', foodBuy: '1' }),
    { isCart: false, qrCodeId: 9, foodBuy: 1 },
    { qrCodeId: 9 },
    { qrCodeId: 9 },
  ],
  [
    'goods with a field to fill in, and a meal without a table',
    { ...orderOf({ ...one, foodBuy: '1' }, {}, { virtualPre: [field] }), isVG: 4 },
    { foodBuy: undefined },
    { foodBuy: undefined },
    { foodBuy: undefined, reserveInfoList: [{ reserveNameId: 1, reserveName: '电话', reserveValue: '13800138000' }] },
  ],
  [
    'cash red packets',
    orderOf({ ...one, redPacketType: '1' }, {}, { redPacketIdList: { 7: [1, 2] } }),
    {
      addressId: undefined,
      userDeliveryType: 2,
      storeInfoList: [expect.objectContaining({ redPacketIdList: [1, 2] })],
    },
    { redPacketType: '1' },
    { addressId: undefined, redPacketType: '1', userDeliveryType: 2 },
  ],
  [
    'a deposit',
    orderOf(one, { ...deposit, storeGroupList: [presold] }),
    { source: 2 },
    { productPrice: '5.00', source: undefined },
    { source: 3 },
  ],
  [
    'the balance of a gift',
    orderOf(
      { ...one, orderSn: 'A1', giftBuy: '1' },
      { ...deposit, presellInfo: { ...deposit.presellInfo, presellState: 102 }, storeGroupList: [presold] },
    ),
    { orderSn: 'A1' },
    { source: 2, orderSn: 'A1', productPrice: '15.00' },
    { source: 2, orderSn: 'A1', giftBuy: 1, coverPath: undefined, blessingNotes: undefined, promotionId: undefined },
  ],
  [
    'a booking',
    orderOf(
      { ...one, productPeriodList: encodeURIComponent(JSON.stringify(period)), specValueIds: '5' },
      {},
      { virtualPre: [field] },
    ),
    { productPeriodList: period, specValueIds: '5' },
    { productPeriodList: period },
    { userDeliveryType: 2, reserveInfoList: [{ reserveName: '电话', reserveValue: '13800138000', reserveNameId: 1 }] },
  ],
  [
    'a cashback queue that has ended',
    orderOf({ ...one, promotionType: '602', promotionId: '4' }),
    { promotionType: '602' },
    { promotionType: '602' },
    { promotionType: '', promotionId: '' },
  ],
])('the price, check and submit requests have the right fields for %s', (_, order, confirm, check, submit) => {
  const submitted = submitFields(order, { platform: 'android', ccbInfo: globalData.ccbInfo })
  expect(sent(confirmFields(order, 2), confirm)).toEqual(confirm)
  expect(sent(checkFields(order), check)).toEqual(check)
  expect(sent(submitted, submit)).toEqual(submit)
})

test.each<[string, Order, string | number]>([
  ['delivered', orderOf(one), '46.00'],
  ['picked up', orderOf(one, {}, { userDeliveryType: '2' }), '40.00'],
  ['the deposit for a pick-up', orderOf(one, { ...deposit, totalAmount: 10 }, { userDeliveryType: '2' }), '10.00'],
  [
    'two shops, at a restaurant table',
    orderOf(one, { storeGroupList: [group, group], totalAmount: 92.1 }, { userDeliveryType: '3' }),
    '80.10',
  ],
])('the amount due contains the freight only if goods are delivered: %s', (_, order, due) =>
  expect(amountDue(order)).toBe(due),
)

test('the bottom bar shows the decimals that the backend has sent', () => {
  expect([12, 12.5, '12.50'].map((due) => barParts(due).join(''))).toEqual(['12.00', '12.5', '12.50'])
})

const titles = (order: Order) =>
  [...shopRows(order, order.allData.storeGroupList[0]), '|' as const, ...orderRows(order)]
    .map((row) => (typeof row === 'string' ? row : row.title))
    .join(' ')
const two = { storeGroupList: [group, { ...group, storeId: 8 }] }
const points = { integralList: [100], integralScale: 100, memberIntegral: 300 }

test.each<[string, Order, string]>([
  ['one shop', orderOf(one, points), '网店墟券 平台墟券 积分抵现 remark 发票 商品金额 运费 网店总优惠 |'],
  ['two shops', orderOf(one, { ...two, ...points }), '网店墟券 运费 网店总优惠 小计 remark | 发票 平台墟券 积分抵现'],
  ['a deposit', orderOf(one, { ...deposit, ...points }), '平台墟券 积分抵现 发票 stages |'],
  ['a deposit in two shops', orderOf(one, { ...deposit, ...two }), 'stages 小计 |'],
  ['a gift', orderOf({ ...one, giftBuy: '2' }), '网店墟券 平台墟券 发票 商品金额 网店总优惠 |'],
  ['red packets', orderOf({ ...one, redPacketType: '2' }, points), '发票 商品金额 运费 remark |'],
  ['redeemed at the shop', orderOf(one, { isVirtualGoods: 5 }), '网店墟券 平台墟券 remark 发票 商品金额 |'],
  [
    'a presale paid in full',
    orderOf(one, { promotionType: 103, presellInfo: { type: 2, presellState: 101 } }),
    '网店墟券 平台墟券 remark 发票 商品金额 运费 网店总优惠 |',
  ],
])('rows of the order confirmation for %s', (_, order, expected) => expect(titles(order)).toBe(expected.trim()))

const tipOf = (title: string, order: Order) =>
  shopRows(order, order.allData.storeGroupList[0]).flatMap((row) =>
    typeof row !== 'string' && row.title === title ? row.tip + (row.end ?? '') : [],
  )[0]
const withCoupons = (more: Partial<StoreGroup>) =>
  orderOf(one, { storeGroupList: [{ ...group, availableCouponList: [coupon], ...more }] })

test.each<[string, Order, string]>([
  ['网店墟券', orderOf(one), '暂无可用墟券'],
  ['网店墟券', withCoupons({ selectedCouponType: 1 }), '-¥5.00'],
  ['网店墟券', withCoupons({ selectedCouponType: 0 }), '1张可用'],
  ['网店墟券', withCoupons({ selectedCouponType: 0, redPocketCouponList: [coupon] }), ''],
  ['运费', orderOf(one), '+¥6.00'],
  ['运费', orderOf(one, {}, { userDeliveryType: '2' }), '免运费'],
  ['积分抵现', orderOf(one, points), '可用积分：300'],
  ['积分抵现', orderOf(one, points, { integral: 500 }), '积分抵现：¥5'],
  ['积分抵现', orderOf(one, { ...points, totalAmount: '15.90' }), '订单金额：15.90，满20.00可用'],
  [
    '发票',
    orderOf(one, {}, { invoice: { invoice_info: '陈秋月 ', invoice_content: '1', invoiceId: 4 } }),
    '陈秋月 商品明细',
  ],
])('the row "%s" shows the right text (case %#)', (title, order, tip) => expect(tipOf(title, order)).toBe(tip))

test('a ladder group shows the amount of its balance only once the balance is due', () => {
  const ladder = (ladderGroupState: number) =>
    stepsOf(
      orderOf(one, {
        promotionType: 105,
        ladderGroupInfo: { ladderGroupState, advanceDeposit: 5, remainAmount: 20.5, ladderLevel: 0 },
      }),
    )
  expect([ladder(101)?.balance, ladder(102)?.balance, ladder(102)?.note]).toEqual([
    '--',
    '¥20.50',
    '未达到第一阶梯，不享受优惠',
  ])
})

const toastText = () => shownToast.value?.text ?? null

test.each<[number, number, string, string | null]>([
  [1, 1, '', '请输入电话!'],
  [1, 0, '', null],
  [1, 0, '123', '请输入正确的电话!'],
  [2, 1, '330823850101123', null],
  [2, 0, '12', '请输入正确的电话'],
  [3, 1, '', '请输入电话'],
  [3, 1, 'abc', '请输入正确的电话'],
  [3, 0, 'abc', null],
  [4, 1, '', '请输入电话'],
  [5, 1, 'a@b', '请输入正确的电话!'],
])('a field of type %i (required: %i) with "%s" shows: %s', (reserveType, isRequired, reserveValue, told) => {
  shownToast.value = null
  const passes = checkPreMsg({ ...field, reserveType, isRequired, reserveValue })
  expect([passes, toastText()]).toEqual([!told, told])
})

test('after a submit the cashier opens, or the success page if nothing is due', () => {
  const live = { ...one, goodsId: '1', isLiving: '1', liveId: '40', recommendType: '2' }
  expect(payPlace(orderOf(live), 'P')).toEqual({
    path: '/expackage/order/pay',
    query: {
      paySn: 'P',
      payMethodType: 'create',
      promotionType: '',
      recommendType: '2',
      cartRecommendGoods: '',
      isLiving: '1',
      liveId: '40',
    },
  })
  expect(successPlace(orderOf({ ...live, giftBuy: '2' }), 'P')).toEqual({
    path: '/expackage/order/tradeSuccess',
    query: {
      orderSn: 'P',
      sourceType: 'tradeSuccess',
      giftBuy: '2',
      goodsId: '1',
      productId: '11',
      promotionType: '',
      isLiving: '1',
      liveId: '40',
    },
  })
})

test('the first address is that of the last order, else the default or the only one', () => {
  const other = { ...address, addressId: 4, isDefault: 0 }
  expect([firstAddress([other, address]), firstAddress([address, other], '4'), firstAddress([other])]).toEqual([
    address,
    other,
    other,
  ])
  expect([firstAddress([other, other]), firstAddress([address], '9')]).toEqual([null, null])
})

test('a stored blessing is shown as it was typed', () =>
  expect(whitespaceFromHtml('平安<br/>喜&nbsp;乐<br>')).toBe('平安\n喜 乐\n'))
