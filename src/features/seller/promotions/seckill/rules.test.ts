/*
 * Checks the seckill rules on plain data, without a page: the picture of a banner, the corrections
 * in the SKU editor, the merging of picked goods with those already signed up, and the messages
 * and body of the sign-up. The merging and selection tests chain the functions, so they also fix
 * the shape that one hands to the next.
 */
import { expect, test } from 'vitest'
import {
  bannerPic,
  editActivePrice,
  editLimitNum,
  editorMessage,
  editStockNum,
  forEditing,
  signUpBody,
  signUpMessage,
  tickedGoods,
  withTerms,
  type SignUp,
} from './rules'

test('a banner without a valid list of pictures has no picture', () => {
  expect(['[{"imgUrl":"a"}]', '[]', '[', 'null', null].map(bannerPic)).toEqual(['a', '', '', '', ''])
})

test('the SKU editor corrects typed prices, stocks and limits', () => {
  // '-3' is not above 0 and becomes 1, while '99' is held to the product price of 20.
  expect(['', '-3', '8', '12.5', '99'].map((typed) => editActivePrice(typed, '20'))).toEqual([
    '',
    '1.00',
    '8.00',
    '12.50',
    '20.00',
  ])
  // The replacement price of 1 is also held to the product price, here 0.5.
  expect(editActivePrice('0', 0.5)).toBe('0.50')
  expect(editActivePrice('99,9', '200')).toBe('')
  // An empty field, a decimal point or a minus sign gives 1, and 99 is held to the stock of 20.
  expect(['', '3.5', '-2', '7', '99'].map((typed) => editStockNum(typed, 20))).toEqual([1, 1, 1, 7, 20])
  expect(['', '-2', '4.7', '99', '99x'].map((typed) => editLimitNum(typed, 20))).toEqual([0, 0, 4, 99, 20])
})

test('adding a goods keeps the prices, stocks and limits of the others, and which SKUs were off', () => {
  const listed = [1, 2].map((id) => ({
    goodsId: id,
    goodsName: `茶${id}`,
    seckillProductVOList: [id, id + 10].map((productId) => ({ productId, productPrice: 9, productStock: 5 })),
  }))
  const terms = { seckillPrice: '5.00', seckillStock: 3, upperLimit: 1 }
  // SKU 11 is left out of the signed goods, and SKU 1 has an outdated stock of 8. The result must
  // show 11 as off and take the stock of 5 from the picker.
  const signed = { ...listed[0], productList: [{ ...listed[0].seckillProductVOList[0], productStock: 8, ...terms }] }
  expect(forEditing(withTerms(listed, [signed])).flatMap((row) => row.seckillProductVOList)).toMatchObject([
    { ...terms, productStock: 5, checked: true },
    { seckillPrice: '', checked: false },
    { seckillPrice: '', checked: true },
    { checked: true },
  ])
})

test('only selected SKUs are checked and passed on', () => {
  const rows = forEditing(
    [1, 2].map((id) => ({
      goodsId: id,
      goodsName: `茶${id}`,
      seckillProductVOList: [{ productId: id, specValues: '罐', productPrice: 9 }],
    })),
  )
  // These are the same objects as in `rows`, so the changes below reach `tickedGoods`.
  const [first, second] = rows.map((row) => row.seckillProductVOList[0])
  first.checked = false
  second.seckillPrice = '5.00'
  expect(tickedGoods(rows).map(({ goodsId }) => goodsId)).toEqual([2])
  // The price is entered by now, so the message moves on to the stock, which is still blank.
  expect(editorMessage(tickedGoods(rows))).toBe('请输入商品茶2,规格为“罐”的秒杀库存')
  second.checked = false
  expect(editorMessage(tickedGoods(rows))).toBe('请选择要参与活动的商品')
})

test.each([
  ['2030-01-01 07:59:59', '商品秒杀结束时间不能在活动场次开始之前'],
  ['2030-01-01 10:00:00', undefined],
  ['2030-01-01 10:00:01', '商品秒杀结束时间不能在活动场次结束之后'],
  ['', undefined],
])('checking the end time "%s" with a stage from 08:00 to 10:00 returns %s', (activityTime, message) => {
  // Both limits belong to the stage: an end at exactly 10:00:00 passes, one second later does not.
  const stage = { stageId: 1, stageName: '', startTime: '2030-01-01 08:00:00', endTime: '2030-01-01 10:00:00' }
  const form: SignUp = {
    stageId: 1,
    labelId: 1,
    activityTime,
    goodsList: [{ goodsId: 1, goodsName: '', productList: [] }],
  }
  expect(signUpMessage({ ...form, stage })).toBe(message)
  // Without `stage` there are no times to compare with, so even an end outside the stage gives no
  // message.
  expect(signUpMessage(form)).toBeUndefined()
  expect(signUpBody(form, 1).endTime).toBe(activityTime || undefined)
})
