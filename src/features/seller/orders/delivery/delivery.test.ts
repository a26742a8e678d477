/*
 * Tests how the delivery form gets its initial values and what is finally sent. `mergeSources`
 * combines the order, the last delivery and the shop; `faultOf` then names the first problem of a
 * draft, or `undefined` if there is none, and `bodyOf` builds the request. `offeredStyles` is
 * tested separately, with the buyer's type of delivery.
 */
import { expect, test } from 'vitest'
import type { SellerOrder } from '@/api/business/seller/orderInfo'
import { mergeSources, type DeliveryForm } from './form'
import { bodyOf, faultOf, offeredStyles, type Draft } from './styles'

const order: SellerOrder = { orderSn: '7', orderState: 20, isVirtualGoods: 1, userDeliveryType: 1 }
const shop = { contactName: '店主', vendorMobile: '13800000001', areaInfo: '店所在地', companyAddress: '1号' }
const history = { name: '上次', telPhone: '13800000002', addressAll: '甲省乙市', provinceCode: 'P', cityCode: 'C' }
const cargo = { id: 1, specName: '小件', weight: 5, volumeLong: 1, volumeWide: 1, volumeHigh: 1 }
const draft = (form: DeliveryForm, more: Partial<Draft> = {}): Draft => ({ form, order, pickups: [], ...more })
/**
 * The JSON round trip drops undefined fields, so the tests compare what a request would really
 * carry.
 */
const sent = (one: Draft) => JSON.parse(JSON.stringify(bodyOf(one)))

// The recorded courier counts only for a shipped order. Otherwise the last delivery supplies the
// contact, and no source supplies a style.
test('courier contact: first that of the shipped order, then that of the last delivery, then the shop’s', () => {
  const recorded = { ...order, logisticStyle: 'seller_self', deliverName: '小王', deliverMobile: '13800000003' }
  const merged = (isShipped: boolean) => mergeSources({ order: recorded, isShipped, history, shop })
  expect(merged(true)).toMatchObject({ style: 'seller_self', ownCourierName: '小王', ownCourierPhone: '13800000003' })
  expect(merged(false)).toMatchObject({ ownCourierName: '上次', ownCourierPhone: history.telPhone })
  expect(merged(false).style).toBeUndefined()
})

// The last delivery still has its phone, but without a name the pair is dropped and both values
// come from the shop.
test('an incomplete contact is skipped, so that name and phone belong to one person', () =>
  expect(mergeSources({ history: { ...history, name: '' }, shop })).toMatchObject({
    ...{ senderName: '店主', senderPhone: shop.vendorMobile },
    ...{ ownCourierName: '店主', ownCourierPhone: shop.vendorMobile },
  }))

test('a region’s text and codes come from the same source', () => {
  const region = (addressAll: string) =>
    mergeSources({ order: { ...order, orderLogisticsDeliverAddress: { addressAll } }, isShipped: true, history, shop })
      .region
  // This address differs from the last delivery's, so the codes stay empty instead of describing
  // another place.
  expect(region('别处')).toMatchObject({ addressAll: '别处', provinceCode: '' })
  // The same address lets the recorded order borrow the codes it lacks.
  expect(region(history.addressAll)).toMatchObject({ provinceCode: 'P' })
  const picked = { addressAll: '别处', provinceCode: 'X', cityCode: 'X', districtCode: 'X', townCode: 'X' }
  // With the style `logistics` the codes come from the last delivery and not from the picked
  // region; those it lacks are sent as empty text.
  const body = sent(draft({ style: 'logistics', region: picked }, { history }))
  expect(body).toMatchObject({ provinceCode: 'P', cityCode: 'C', districtCode: '', townCode: '' })
})

test('booking a courier again keeps only times in the future, and needs a cargo class', () => {
  // The pick-up time lies ahead and is kept. The arrival time of 2024 has passed, so the default
  // of 11:05:42 replaces it and is sent as 11:05:00.
  const booked = { ...history, detailAddress: '2号', payAmount: '9', expectPickUpTime: '2030-05-01 09:30:00' }
  const form = mergeSources({
    order: {
      ...order,
      logisticStyle: 'platform',
      expressNumber: 'PS7',
      orderLogisticsDeliverAddress: { ...booked, expectArriveTime: '2024-05-01 11:00:00' },
    },
    isShipped: true,
    defaults: { arriveAt: new Date(2030, 4, 1, 11, 5, 42).getTime() },
  })
  expect(form.expressNumber, 'no waybill of a carrier').toBeUndefined()
  // One millisecond in the past is enough for a refusal, even with a cargo class.
  expect(faultOf(draft({ ...form, pickUpAt: Date.now() - 1 }, { cargo }))).toBe('请选择期望取件时间')
  expect([faultOf(draft(form)), faultOf(draft(form, { cargo }))]).toEqual(['请选择货物规格', undefined])
  expect(sent(draft(form, { cargo }))).toMatchObject({
    expectPickUpTime: '2030-05-01 09:30:00',
    expectArriveTime: '2030-05-01 11:05:00',
    telMobile: history.telPhone,
  })
})

test('an order from a restaurant table can be sent without a contact person and a sender', () => {
  const table = draft({ style: 'no_need_logistics', contactName: '店主' }, { order: { ...order, qrCodeId: 6 } })
  expect(faultOf(table)).toBeUndefined()
  // The contact name is in the draft but not in the body. The exact comparison would also reveal
  // any added field.
  expect(sent(table)).toEqual({
    ...{ orderSn: '7', logisticStyle: 'no_need_logistics' },
    ...{ provinceCode: '', cityCode: '', districtCode: '', townCode: '' },
  })
})

// Each form lacks or breaks one thing, in the order a seller would fill it in. A phone number that
// is present but too short gets its own message.
test.each<[DeliveryForm, string]>([
  [{}, '请选择发货方式'],
  [{ style: 'logistics', expressNumber: '1' }, '请选择物流公司'],
  [{ style: 'logistics', expressId: 1 }, '请输入快递单号'],
  [{ style: 'seller_self', ownCourierName: '小王' }, '请输入配送人电话'],
  [{ style: 'no_need_logistics', contactName: '店主', contactPhone: '123' }, '请输入正确的联系方式'],
])('a delivery with %o is refused with "%s"', (form, message) => expect(faultOf(draft(form))).toBe(message))

// A buyer who chose pick-up still sees the other style, but disabled. For type 3, pick-up is left
// out altogether.
test.each([
  [1, ['无需物流', '到店自提']],
  [2, ['(无需物流)', '到店自提']],
  [3, ['无需物流']],
])('for the buyer’s delivery type %i the seller sees %j (in brackets: disabled)', (userDeliveryType, labels) => {
  // `drone` stands for a style that the app does not know; it appears in none of the expected
  // lists.
  const supported = ['no_logistics', 'drone', 'arrive_store_draw'].map((name) => ({ name: `logistics_type_${name}` }))
  const offered = offeredStyles(supported, { ...order, userDeliveryType })
  expect(offered.map(({ label, disabled }) => (disabled ? `(${label})` : label))).toEqual(labels)
})
