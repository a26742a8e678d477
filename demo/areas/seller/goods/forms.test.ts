/*
 * Checks the seller's goods forms along their whole path: an answer becomes a form, the form is
 * checked, and a request body is made from it. The first group needs no more than the form
 * functions and a sample answer. The last group also posts the body to the demonstration backend
 * and looks at the resulting goods or order. Each call of `market` makes a new world, so tests can
 * change their data freely.
 */
import { describe, expect, test } from 'vitest'
import type { GoodsRecord } from '@/api/goods/seller/goodsRecord'
import { storage } from '@/platform/storage'
import { goodsOf, productOf, storeOf } from '../../goods/find'
import { isLocked, shopGoods } from './states'
import { timeText, type Call, type Fields } from '../../../core'
import { hooks, makeWorld } from '../../../market'
import { routes } from '../../../routes'
import type { SpecsAndProducts } from '@/features/seller/goods/spec/handOver'
import { calculateAttribute } from '@/features/seller/goods/spec/matrix'
import { bookingProduct } from '@/features/seller/goods/spec/periods'
import { dropProducts, restoredForm, saveForm, storeHandOver } from '@/features/seller/goods/stored'
import { copyOf } from '@/utils/copy'
import { editBody, publishBody } from '@/features/seller/goods/form/body'
import { EDIT_CHECKS, formMessage, PUBLISH_CHECKS } from '@/features/seller/goods/form/checks'
import { beginRules, defaultForm, formOf, type GoodsForm } from '@/features/seller/goods/form/record'

const BASKET = 2101
/**
 * No upload is running. A row of the table below switches one of these on.
 */
const idle = { main: false, licence: false, details: false }

/**
 * The world is made with manual audit, so a test that publishes a goods has to run the
 * `goods-audit` hook before it looks at the result. Further states can be added by name.
 */
function market(state = '') {
  const world = makeWorld(`manual-goods-audit,${state}`)
  const [member] = world.members
  // Stands in for a real request: the first member is both buyer and guest, and shop 113 is the
  // seller. The cast hides fields that are left out, so a route that starts to need another one
  // fails when it runs, not when types are checked.
  const call = (data: object = {}) =>
    ({
      world,
      data,
      knobs: {},
      headers: { host: 'shop.test' },
      member: () => member,
      guest: () => member,
      seller: () => storeOf(world, 113),
    }) as unknown as Call
  // Copies the answer, so that a test can edit it without touching the records of the world.
  const ask = (route: string, data?: object): Fields => copyOf(routes.get(route)!(call(data)) as Fields)
  // Puts the common path after the method: "GET getGoodsInfo" becomes "GET
  // v3/goods/seller/mobile/goods/getGoodsInfo".
  const seller = (route: string, data?: object) => ask(route.replace(' ', ' v3/goods/seller/mobile/goods/'), data)
  const read = (goodsId: number) => seller('GET getGoodsInfo', { goodsId }) as GoodsRecord
  return { world, call, ask, seller, read }
}

const basket = () => market().read(BASKET)
/**
 * Matches a refusal by a part of its message, so the rest of the wording may change.
 */
const refusal = (text: string) => expect.objectContaining({ msg: expect.stringContaining(text) })

describe('the goods form, from response to request', () => {
  test('broken JSON is empty, "0" means no refund, times get two digits, a freight template wins over a fee', () => {
    // 0.29 * 100 is 28.999999999999996 in floating point, so the expected 29 also shows that the
    // percentage is rounded. The minute 5 has to become "05".
    const refundRule = '[{"startHour":9,"startMin":5,"beforeHour":24,"penaltyPercent":0.29}]'
    const answer = {
      isVirtualGoods: 5,
      detailsImgs: '[{',
      dispatchDuration: '"',
      afterSaleService: '0',
      freightFee: 3,
      freightId: 7,
      refundRule,
    }
    expect(formOf(answer)).toMatchObject({
      freigType: 2,
      goodsInfo: {
        detailsImgs: [],
        dispatchDuration: { duration: '', unit: 'hour' },
        afterSaleService: '2',
        freightFee: '',
        goodsRefundRuleDTOList: [{ startTime: '09:05', penaltyPercentStr: 29 }],
      },
    })
  })

  test('making a request leaves the form unchanged and sends nothing that the seller has removed', () => {
    // The answer has a fourth category level and the form has no labels or pickup. The body must
    // send the first two as empty, so that old values do not survive on the server.
    const answer = { ...basket(), categoryId4: 9001, sellNow: null }
    const form: GoodsForm = { ...formOf(answer), checkTagValue: [], deliveryType: ['1'] }
    form.goodsInfo.pickupDuration.duration = ''
    const before = copyOf(form)
    const body = editBody(form, [{ value: 1, label: '七天无理由' }], answer)
    expect(form).toEqual(before)
    expect(body).toMatchObject({
      categoryId4: '',
      goodsLabelList: [],
      afterSaleService: '0',
      invoiceTaxType: '',
      sellNow: null,
    })
    // Looks at the keys themselves, so a pickup field that is present but undefined would fail as
    // well.
    expect(Object.keys(body).filter((key) => /^(deliveryPhone|deliveryAreaInfo|pickupDuration)$/.test(key))).toEqual([])
    // Without the list of labels the chosen ids cannot be matched to names, so the labels of the
    // answer are sent back instead of none.
    expect(editBody(form, undefined, answer).goodsLabelList).toEqual(answer.goodsLabelList)
  })

  test('without specifications the current stock is sent, not the stock from when the form was opened', () => {
    const answer = { ...basket(), specInfoList: null }
    // The form was opened with the basket's own stock. The fourth argument of `editBody` is a
    // later answer, and its 3 pieces must win.
    const now = { ...answer, productStock: 3, productList: [{ productId: 1, productStock: 3 }] }
    expect(editBody(formOf(answer), undefined, answer, now)).toMatchObject({
      productStock: 3,
      productList: now.productList,
    })
  })

  test.each([
    [1, 5],
    [5, 1],
    [1, 4],
    [4, 1],
  ])('after a change from goods type %i to %i, the products of the old type are not sent', (made, kind) => {
    const form = formOf({ ...basket(), isVirtualGoods: made })
    // Replaces the goods fields but leaves `specGroupList` from the old type in the form. These
    // leftovers are what the body must not contain.
    form.goodsInfo = { ...defaultForm().goodsInfo, isVirtualGoods: kind }
    expect(publishBody(form)).not.toHaveProperty('productList')
  })

  test.each([
    ['with', {}],
    ['without', { specInfoList: null }],
  ])('goods %s specifications: after the seller has left the cashback activity, its ratio is sent as 0', (_, specs) => {
    const answer = { ...basket(), ...specs, cashRatio: 30 }
    // The ratio stands on the goods and on its products, and both places have to follow the
    // switch.
    answer.productList!.forEach((row) => (row.cashRatio = 30))
    const form = formOf(answer)
    const ratios = () => {
      const body = editBody(form, undefined, answer)
      // A set of one value proves that the goods and all its products agree.
      return new Set([body, ...body.productList!].map(({ cashRatio }) => cashRatio))
    }
    // Sending 30 first shows that the later 0 comes from the switch and not from a ratio that was
    // lost on the way.
    form.goodsInfo.isCashback = '1'
    expect(ratios()).toEqual(new Set([30]))
    form.goodsInfo.isCashback = '0'
    expect(ratios()).toEqual(new Set([0]))
  })

  // A row holds the name, the expected message, the change to a valid form and, if needed, a
  // running upload. The message `undefined` means that the form may be published. Some rows blank
  // a second field too and still expect the one message given.
  test.each<[string, string | undefined, (form: GoodsForm) => unknown, object?]>([
    ['free delivery', undefined, ({ goodsInfo }) => (goodsInfo.freightFee = 0)],
    ['a running upload', '上传图片正在处理中，请稍后', () => {}, { licence: true }],
    [
      'a fraction as virtual sales',
      '虚拟销量必须是整数',
      ({ goodsInfo }) => Object.assign(goodsInfo, { virtualSales: '1.5', deliveryPhone: '' }),
    ],
    [
      'a product without stock',
      '请输入商品规格库存',
      ({ specGroupList }) =>
        specGroupList && (specGroupList.productList = [{ productStock: 1 }, { productPrice: 1, productStock: '' }]),
    ],
    [
      'no freight template',
      '请选择运费模板',
      (form) => (Object.assign(form, { freigType: 2 }).goodsInfo.freightId = ''),
    ],
    [
      'an incomplete pickup that belongs to another goods type',
      undefined,
      (form) => Object.assign(form.goodsInfo, { isVirtualGoods: 5, deliveryPhone: '' }),
    ],
    [
      'a freight template by weight that belongs to another goods type',
      undefined,
      (form) => {
        // These strings must pass as they are: the lowest price shown here is 0.01, and the stock
        // has eight digits.
        const productList = [{ productPrice: '0.01', productStock: '99999999' }]
        Object.assign(form, { yunfeiType: 2, specGroupList: { specInfoList: [], productList } })
        form.goodsInfo.isVirtualGoods = 4
      },
    ],
    ['no products', '请选择商品规格', ({ specGroupList }) => specGroupList && (specGroupList.productList = [])],
    [
      'no pictures of the details',
      '请上传商品详情图片',
      ({ goodsInfo }) => Object.assign(goodsInfo, { detailsImgs: [], domesticDeliveryTime: '' }),
    ],
  ])('publishing with %s gives the expected message, if any', (_, message, change, pending) => {
    // Each row starts from a new form, because `change` works on it directly. What `change`
    // returns is ignored.
    const form = formOf(basket())
    change(form)
    expect(formMessage(PUBLISH_CHECKS, form, { ...idle, ...pending })).toBe(message)
  })
})

test('a stored form is restored with its products until it is published, a broken one as a blank form', () => {
  const form = formOf(basket())
  form.goodsInfo.sellNow = false
  saveForm(form)
  // Products handed over after saving do not replace those in the saved form. `sellNow` comes back
  // as true although it was saved as false.
  storeHandOver({ specInfoList: [], productList: [{ productPrice: 1 }] })
  expect(restoredForm()).toMatchObject({ specGroupList: copyOf(form.specGroupList), goodsInfo: { sellNow: true } })
  // Dropping the products empties `specGroupList` but keeps the other entries, such as the name.
  dropProducts()
  expect(restoredForm()).toMatchObject({ specGroupList: '', goodsInfo: { goodsName: form.goodsInfo.goodsName } })
  // Both values have the wrong shape: cut-off JSON for the pictures and a number in place of the
  // category list. The result has to be a complete blank form, not a mixture.
  storage.set('goodsUpStoreList', { goodsInfo: { detailsImgs: '[' }, categoryList: 3 })
  expect(restoredForm()).toEqual(defaultForm())
})

describe('with the demonstration backend', () => {
  test('every goods of the shop can be submitted unchanged, and keeps its products and prices', () => {
    const { world, call, seller, read } = market()
    const all = shopGoods(call())
    // Makes sure that the shop has locked goods at all. Otherwise the filter in the next line
    // would have nothing to leave out.
    expect(all.filter((goods) => isLocked(world, goods))).not.toEqual([])
    for (const goods of all.filter((one) => !isLocked(world, one))) {
      // A booking takes the price of its first range, which depends on the day of the week.
      const base = () => (goods.isVirtualGoods === 5 ? goods.products[0].productPrice : 0)
      // Subtracting the base leaves the differences between the products of a booking, which stay
      // the same on any weekday. For other types the base is 0 and the full prices are compared.
      // The prices are read anew on each call.
      const prices = () => goods.products.map(({ productId, productPrice }) => [productId, productPrice - base()])
      const before = prices()
      const answer = read(goods.goodsId)
      const form = formOf(answer)
      beginRules(form)
      // The name of the goods is shown if the check fails, since the loop covers many of them.
      expect(formMessage(EDIT_CHECKS, form, idle), goods.goodsName).toBeUndefined()
      seller('POST edit', editBody(form, undefined, answer))
      expect(prices(), goods.goodsName).toEqual(before)
    }
  })

  test.each([1, 2, 3, 4, 5])('buyers see a goods of type %i as the seller entered it', (kind) => {
    const { world, call, ask, seller, read } = market()
    const form = formOf(read(BASKET))
    // Returns the date that many days from now without the time, so the booking periods always lie
    // in the future.
    const day = (ahead: number) => timeText(Date.now() + ahead * 86_400_000).slice(0, 10)
    const reserveInfoList = [{ reserveType: 2, reserveName: '入住人证件', isRequired: 0 }]
    Object.assign(form.goodsInfo, {
      isVirtualGoods: kind,
      goodsName: '新货',
      displaySlogan: '来电看样',
      freightFee: '3',
      reserveInfoList,
    })
    // Types 1 to 3 share the products of a physical goods.
    if (form.specGroupList) form.specGroupList.isVirtualGoods = kind === 4 ? 4 : 1
    if (kind === 5 && form.specGroupList) {
      const [spec] = form.specGroupList.specInfoList
      // The first range covers days 1 and 2, the second days 2 and 3. Day 2 belongs to both and
      // must take the price of the later range, hence the expected 100, 150, 150.
      const rows = [100, 150].map((periodPrice, at) => ({
        periodPrice,
        marketPeriodPrice: 200,
        frameTime: [[day(at + 1), day(at + 2)]],
      }))
      // A booking has a single product, so one specification is kept and the rows become periods
      // of that product.
      form.specGroupList = { specInfoList: [spec], productList: [bookingProduct(rows, spec.specValueList, 4)] }
    }
    beginRules(form)
    seller('POST add', publishBody(form))
    // The new goods waits for its audit. The hook has to run before the buyer's page is read,
    // which expects state 3.
    hooks.get('goods-audit')!.run(call())
    // The backend appends new goods, so the last one is the goods just published.
    const { goodsId, defaultProductId: productId } = world.goods.at(-1)!
    const detail = ask('GET v3/goods/front/goods/details2', { goodsId })
    expect(detail).toMatchObject({
      goodsName: '新货',
      state: 3,
      isVirtualGoods: kind,
      detailsType: 2,
      displaySlogan: kind === 3 ? '来电看样' : '',
    })
    if (kind === 5) expect(detail.productPeriodList.map((one: Fields) => one.periodPrice)).toEqual([100, 150, 150])
    // Goods of type 3 end here: no order is confirmed for them.
    if (kind === 3) return
    const { productPeriodList } = detail
    // Sends the periods of the detail answer back, as a booking needs them for its order.
    const wish = { productId, number: 1, addressId: 201, productPeriodList }
    const order = ask('POST v3/business/front/orderOperate/confirm', wish)
    // An expected empty list matches nothing but an empty list, so types 1 and 4 must not ask for
    // the buyer's documents.
    expect(order.reserveNameList).toMatchObject(kind === 2 || kind === 5 ? reserveInfoList : [])
    // The fee of 3 was entered for all types, but it is charged for type 1 alone.
    expect(order.storeGroupList[0].expressFee).toBe(kind === 1 ? '3.00' : '0.00')
  })

  test('pieces sold while the seller was editing stay sold, unless the seller has changed the stock', () => {
    const { world, seller, read } = market()
    const { products } = goodsOf(world, BASKET)!
    const answer = read(BASKET)
    const form = formOf(answer)
    const handOver = form.specGroupList as SpecsAndProducts
    // The rows of the specification editor have no ids.
    const [first, second, ...others] = calculateAttribute(handOver.specInfoList, handOver.productList, {
      kind: 1,
      isCashback: false,
    })
    // The first row keeps the stock from when the form was opened, and the second is changed by
    // the seller. The two must be treated differently on saving.
    form.specGroupList = { ...handOver, productList: [first, { ...second, productStock: 77 }, ...others] }
    // Calculated before the sale below, which lowers the same records.
    const left = products[0].productStock - 1
    products.forEach((product) => product.productStock--)
    // The last argument is read after the sale. If the form was opened with 20 pieces and 19 are
    // left, an unchanged row has to send 19, while the row set to 77 sends 77.
    seller('POST edit', editBody(form, undefined, answer, read(BASKET)))
    expect(
      goodsOf(world, BASKET)!
        .products.slice(0, 2)
        .map(({ productStock }) => productStock),
    ).toEqual([left, 77])
  })

  test('a dropped product and a deleted goods are kept for the orders that contain them', () => {
    const { world, seller, read } = market()
    const answer = read(BASKET)
    // Removes the last product from the answer before the form is made, so neither of them
    // mentions it any more.
    const dropped = answer.productList!.pop()!
    seller('POST edit', editBody(formOf(answer), undefined, answer))
    seller('POST deleteGoods', { goodsIds: String(BASKET) })
    // The lookup still finds the product after both the edit and the deletion. Its stock of 0
    // keeps it from being sold.
    expect(productOf(world, dropped.productId)?.product.productStock).toBe(0)
    // For the seller the goods is gone, although its products can still be found for old orders.
    expect(() => read(BASKET)).toThrow(refusal('不存在'))
  })

  test('the backend refuses invalid changes that the forms allow, and changes nothing', () => {
    const { world, seller, read } = market()
    // The first product gets the price 99 and the others 1.
    const productList = read(2102).productList!.map((row, at) => ({ ...row, productPrice: at ? 1 : 99 }))
    expect(() => seller('POST editProduct', { goodsId: 2102, productList })).toThrow(refusal('零售价'))
    // Still 42 and not 99: the list is refused as a whole, without saving the rows before the
    // refusal.
    expect(goodsOf(world, 2102)!.products[0].productPrice).toBe(42)
    expect(() => seller('POST lockup', { goodsIds: '' })).toThrow(refusal('请选择'))
    // Goods 1001 is in the world, but not among the goods of this seller, so the answer is the
    // same as for an unknown id.
    expect(() => seller('POST lockup', { goodsIds: '1001' })).toThrow(refusal('不存在'))
    // Needs a market of its own, because the type of the shop is chosen when the world is made.
    expect(() => market('own-shop-type-3').seller('POST lockup', { goodsIds: '2101' })).toThrow(refusal('只能查看'))
  })
})
