/*
 * Checks the price text and the addresses that the share functions build from a goods state. The
 * price cases pass states in different activities, including one whose price record is missing.
 * The address cases run one set of page parameters through every kind of share link, so a key that
 * strays from one kind into another shows up here.
 */
import { expect, test } from 'vitest'
import { goodsState, inActivity } from '../testing'
import { containerLink, getSharePrice, pageCard, posterQuery, weChatLink } from './rules'

test.each([
  ['a seckill', inActivity('seckill'), '12.00元 '],
  ['a seckill whose price has not loaded', inActivity('seckill', { secKillInfo: null }), '20元 '],
  ['a pin group', inActivity('pin'), '16元 '],
  ['a presale', inActivity('presale in full'), '20元 '],
  [
    'a chosen product',
    goodsState({ choiceSpecDes: { productId: 12, productPrice: 35.5, productStock: 1 } }),
    '35.5元 ',
  ],
  ['goods paid at the shop', goodsState({}, {}, { isVirtualGoods: 4 }), ''],
])('the price in the share text of %s', (_, state, price) => expect(getSharePrice(state)).toBe(price))

const shareLink = 'https://shop.example/d?productId=11'
const goods = { shareLink, shareImage: 'a.png?x=w_300,h_300' }

// The topic has five ids so that the cut is visible: the WeChat link and the poster keep 1,2,3,4,
// while the container link keeps all five. The chat card drops the topic, and the timeline card
// drops the activity as well.
test('each kind of share link has its own keys for activity, union shop and topic', () => {
  const topic = { isJinGang: '1', zhuangTiIds: '1,2,3,4,5', navigationId: '9' }
  const state = goodsState(
    { preParam: { promotionId: '7', promotionType: '106', unionStoreId: '3', ...topic } },
    {},
    goods,
  )
  const activity = 'promotionId=7&promotionType=106'
  const chain = 'isJinGang=1&zhuangTiIds=1,2,3,4&navigationId=9'

  expect(weChatLink(state)).toMatchObject({
    href: `${shareLink}&${activity}&goodsId=1&unionStoreId=3&${chain}`,
    title: '20元 苹果',
    imageUrl: 'a.png?x=w_120,h_120',
  })
  expect(containerLink(state)).toMatchObject({
    url: `${shareLink}&${activity}&goodsId=1&isJinGang=1&zhuangTiIds=1,2,3,4,5&navigationId=9`,
    title: '苹果',
  })
  expect(posterQuery(state)).toMatchObject({ zhuangTiIds: '1,2,3,4', unionStoreId: '3' })
  expect(pageCard(state, 'chat')?.path).toBe(
    `/standard/product/detail?productId=11&goodsId=1&${activity}&unionStoreId=3`,
  )
  expect(pageCard(state, 'timeline')?.query).toBe('productId=11&goodsId=1&unionStoreId=3')
})

test('a share link has no keys without a value, and there is no link before the goods have loaded', () => {
  expect(weChatLink(goodsState({ preParam: { isJinGang: '0' } }, {}, goods))?.href).toBe(`${shareLink}&goodsId=1`)
  expect(weChatLink(goodsState())).toBeUndefined()
})
