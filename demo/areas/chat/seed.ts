/*
 * Builds the chat data of the demo world: extra customer accounts, the conversations of one member
 * and of one shop, and on request one very long conversation. `talk` turns each script into
 * messages, working out senders, times and read flags from the text marks and a few numbers. Cards
 * for goods and orders are filled from records that the world already holds, so stores, goods and
 * orders must exist before `makeTalks` runs.
 */
import { HOUR, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER, seededMember } from '../account/seed'
import { productOf } from '../goods/find'
import { first } from '../order/seed'
import { addressCard, partnerOfStore, talkBetween, type Saying } from './chat'
import { SERVICE, type Talk } from './records'

/** Seconds between messages, used in turn. The chat shows a time only after more than 180. */
const GAPS = [25, 180, 40, 181, 15, 70, 30]

/**
 * The position gives the ids 1921 to 1926, and `shopTalks` uses the same numbers, so reordering
 * entries attaches conversations to other people. The position is also the last digit of the
 * second argument, so an eleventh entry would make it one digit longer.
 */
export const makeCustomers = () =>
  [
    ['桂花婶', 'old-woman-rose'],
    ['城里的表哥', 'man-mint'],
    ['李老师', 'woman-sand'],
    ['二柱', 'boy-sky'],
    ['爱喝茶的周伯', 'old-man-cream'],
    ['小满', 'girl-mint'],
  ].map(([name, avatar], at) => seededMember(1921 + at, `1380013921${at}`, name, avatar))

/** Message of a conversation's `client`. Replies of the `server` begin with "<" or are wrapped by `answer`. */
type Line = string | (Saying & { isAnswer?: boolean })
/**
 * Marks a copy, so the same card can be sent by both sides. `talk` takes the flag off again before
 * it stores the message.
 */
const answer = (saying: Saying) => ({ ...saying, isAnswer: true })

/**
 * Put text before it: a line that starts with this tag would count as a reply and lose its "<" in
 * `talk`.
 */
const face = (number: number) => `<img src="/img/emoji/emo_${number}.gif" alt="img">`
const photo = (name: string): Saying => ({
  msgType: '2',
  content: { pic: `/img/cover/${name}.svg`, width: 600, height: 360 },
})

/**
 * The `!` relies on a product existing for the name. Name, image and price are copied into the
 * message when it is made.
 */
function goodsLine(world: World, name: string): Saying {
  const { goods, product } = productOf(world, first(world, name))!
  const { productId, productPrice: goodsPrice } = product
  return { msgType: '3', content: { productId, goodsImage: goods.mainImage, goodsName: goods.goodsName, goodsPrice } }
}

/** Creates a conversation. Its last message is `hoursAgo` old, and its last `unread` messages are unread. */
function talk(world: World, client: number, server: number, hoursAgo: number, unread: number, lines: Line[]): Talk {
  let time = Date.now() - hoursAgo * HOUR
  // Walks from the newest message back to the oldest, then reverses to match `lines`. Three lines
  // that are 0.3 hours (1080 seconds) old get the ages 1325, 1285 and 1105 seconds.
  const times = lines.map((_, at) => (time -= GAPS[at % GAPS.length] * 1000)).reverse()
  const messages = lines.map((line, at) => {
    const { isAnswer, ...saying } =
      typeof line === 'string'
        ? { isAnswer: line.startsWith('<'), msgType: '1', content: { content: line.replace(/^</, '') } }
        : line
    // Counts from the end, whoever the sender is: with 2 lines and 1 unread, only the second is
    // unread. An `unread` equal to the number of lines leaves all unread.
    const isRead = at < lines.length - unread
    return { msgId: world.newId(), from: isAnswer ? server : client, addTime: timeText(times[at]), isRead, ...saying }
  })
  return { client, server, messages, visited: true, removed: false }
}

/**
 * Any space or line break ends a message, so no text here can contain one. That also rules out
 * `face`, whose tag has spaces.
 */
const ORCHARD =
  `老梁，今年的苹果下树了吗？ <下了，霜降后摘的，糖心足 个头有多大？ <八十到八十五的果，一斤两个左右 打蜡吗？ <不打，冲一冲就能带皮吃
能放多久？ <阴凉处一个月，冰箱里更久 去年那箱有两个磕了 <今年换了厚网套，磕了照赔 发到松阳要几天？ <三天，到镇上的快递点 能送到村里吗？
<邮政能送，就是慢一天 那就发邮政 <好，给您记下了 酥梨还有吗？ <有，窖里存着呢 我爸咳嗽，想炖点梨汤 <那酥梨正合适，加点冰糖 梨和苹果能拼一箱吗？
<能，下单备注一声 葡萄干是自己晾的？ <是，阴房里晾了四十天 有籽吗？ <无籽的，孩子也能吃 猕猴桃到手是硬的吧？ <对，和苹果放一起，三四天就软
黄桃什么时候有？ <要等明年七月 到时候提醒我一声 <一定，给您留两箱 合作社想订三十箱发福利 <三十箱给您按批发价 能开发票吗？ <能，把抬头发我就行
我先买两箱尝尝 <应该的，吃着好再订`.split(/\s+/)

function memberTalks(world: World) {
  const withShop = (storeId: number, hoursAgo: number, unread: number, lines: Line[]) =>
    talk(world, OWNER, partnerOfStore(world, storeId), hoursAgo, unread, lines)
  // The order must be among the seeded ones, since `!` hides a failed search. State 10 has to
  // agree with the fixed text 待付款 in the card below.
  const orderAt = (storeId: number, state: number) =>
    world.orders.find((one) => one.memberId === OWNER && one.storeId === storeId && one.orderState === state)!
  const apples = orderAt(102, 10)
  const { orderSn, createTime } = apples
  const eggs = orderAt(107, 30)
  const bought = goodsLine(world, '洛川红富士苹果')
  return [
    withShop(102, 0.3, 1, [
      ...ORCHARD,
      bought,
      '就是这一种吧？',
      answer(photo('red-apple-mint')),
      `<对，这是今早刚摘的${face(13)}`,
      { msgType: '4', content: { ...bought.content, orderSn, createTime, orderStateValue: '待付款' } },
      answer(addressCard(apples)),
      `单子下好了，晚点付款${face(14)}`,
      '<好嘞，付了款下午就给您发',
    ]),
    withShop(105, 8.9, 1, [answer(addressCard(orderAt(105, 20)))]),
    talk(world, OWNER, SERVICE, 27, 0, ['优惠券过期了还能补吗？', '<过期的不能补发，每逢集日都有新券可以领。']),
    withShop(107, 39, 0, [
      answer(addressCard(eggs, 1)),
      addressCard(eggs, 1),
      `<收到，鸡蛋都用珍珠棉包好了${face(53)}`,
    ]),
    withShop(109, 130, 0, ['布鞋的码数准吗？', '<按平时的码买就行，穿两天会松一点', photo('flat-shoe-sand')]),
  ]
}

function shopTalks(world: World) {
  const shop = partnerOfStore(world, 113)
  // Boxes cycle through 1, 2 and 3, so the fourth household orders 1 again. The 150 must equal the
  // unread count in the row for member 1003 to keep that whole conversation unread.
  const groupOrder = Array.from({ length: 150 }, (_, at) => `小区团购第${at + 1}户：草莓${1 + (at % 3)}盒`)
  const windows: [member: number, hoursAgo: number, unread: number, lines: Line[]][] = [
    [1002, 0.1, 2, [goodsLine(world, '山野土蜂蜜'), `这个蜜结晶了还能吃吗${face(40)}`]],
    [1003, 0.8, 150, groupOrder],
    [1004, 3, 0, ['周六还有房吗？', '<还有一间山景房，给您留着']],
    [1005, 14, 1, ['草莓收到了，真甜', photo('strawberry-rose')]],
    [1921, 30, 0, ['青梅酒多少度？', '<十二度，不上头']],
    [1922, 50, 0, ['开车过去好停吗？', '<院门口能停四辆车']],
    [1923, 75, 0, ['想带学生去看割蜜', answer(goodsLine(world, '蜂场半日游'))]],
    [1924, 120, 0, ['采摘券能改日子吗？', '<能，提前一天说一声']],
    [1925, 200, 0, ['巢蜜的蜡能咽吗？', '<能咽，嚼完吐掉也行']],
    [1926, 380, 0, ['能带小狗吗？', `<可以，牵好绳就行${face(16)}`]],
    [2106, 700, 0, ['下个集日一起摆摊？', '<好，老地方见']],
  ]
  // The values after the member are spread into `talk`, so their order must follow its parameters.
  // In the last conversation the shop is the client, and "<" marks the platform's reply.
  return [
    ...windows.map(([member, ...rest]) => talk(world, member, shop, ...rest)),
    talk(world, shop, SERVICE, 5, 1, ['上个月的结算单什么时候出？', '<每月5日出单，请在“财务管理”里确认。']),
  ]
}

export const makeTalks = (world: World) => [...memberTalks(world), ...shopTalks(world)]

/**
 * Overwrites the fields of the object that `talkBetween` returns, so whoever holds that object
 * sees the new messages. The old messages are replaced, not extended. The 2000 lines repeat the
 * script and reach back about 43 hours.
 */
export function makeLongChat(world: World) {
  const shop = partnerOfStore(world, 102)
  const lines = Array.from({ length: 2000 }, (_, at) => ORCHARD[at % ORCHARD.length])
  Object.assign(talkBetween(world, OWNER, shop), talk(world, OWNER, shop, 0.1, 0, lines))
}
