/*
 * Expands short marked strings into chat text records, first for the platform under store id 0 and
 * then the same set for every shop of the world.
 */
import type { TextFamily } from '@/api/helpdesk/seller/texts'
import type { World } from '../../world'
import type { ChatText } from './records'

// "-" in front hides a text. "|" separates a question and its reply.
const OF_SHOPS: Record<TextFamily, string[]> = {
  auto: ['您好，欢迎光临！想问什么直接留言，地里忙完马上回您。', '-过年期间快递停运，正月初八起按下单顺序发货。'],
  quick: [
    '在的，您说。',
    '下午四点前下单，当天发货。',
    '都是自家种的，现摘现发。',
    '省内一般隔天到，省外两到三天。',
    '坏果包赔，拍张照片发给我就行。',
    '收到后请放在阴凉通风的地方。',
    '可以到村里自提，来之前说一声。',
    '买得多可以给您便宜些。',
    '-这一批卖完了，下一批要等一周。',
    '已经帮您催快递了，请再等等。',
    '可以开发票，下单时填好抬头就行。',
    '谢谢照顾生意，吃着好再来！',
  ],
  problem: [
    '什么时候发货？|下午四点前的订单当天发，之后的第二天一早发。',
    '发什么快递？|生鲜走冷链，其他走邮政，村里也能送到。',
    '收到有坏的怎么办？|签收后24小时内拍照发来，坏多少赔多少。',
    '可以自提吗？|可以，下单时选自提，到店报手机号。',
    '-春节发货吗？|腊月廿六停发，正月初八恢复。',
    '地址填错了怎么改？|发货前在订单详情或地址卡片上点“修改地址”。',
    '能开发票吗？|能开电子普通发票，确认收货后开出。',
    '怎么保存？|阴凉通风处存放，生鲜请放冰箱冷藏。',
    '买得多有优惠吗？|十件以上请留言，给您批发价。',
    '可以退货吗？|非生鲜商品七天内不影响再次销售的都可以退。',
    '能指定送达时间吗？|请写在订单备注里，我们尽量安排。',
    '可以送礼吗？|可以，在商品页点“赠送”，包裹里不放价格单。',
  ],
}

/**
 * Has no `quick` list, so the platform gets no records of that family.
 */
const OF_PLATFORM: Partial<typeof OF_SHOPS> = {
  auto: ['您好，这里是平台客服，请问有什么可以帮您？'],
  problem: [
    '退款多久到账？|网店同意后原路退回，一般1到3个工作日。',
    '忘记支付密码怎么办？|在“我的 - 设置”里用短信验证码重新设置。',
    '怎么开网店？|在“我的”里申请入驻，三个工作日内审核。',
  ],
}

export function makeTexts(world: World): ChatText[] {
  return [0, ...world.stores.map(({ storeId }) => storeId)].flatMap((storeId) =>
    Object.entries(storeId ? OF_SHOPS : OF_PLATFORM).flatMap(([family, lines]) =>
      lines.map((line, at) => {
        // The mark goes before the split, so "-春节发货吗？|腊月…" becomes a question without "-" and its
        // reply. Lines without "|" get an empty reply.
        const [msgContent, msgReply = ''] = line.replace(/^-/, '').split('|')
        const isShow = line.startsWith('-') ? 0 : 1
        // `sort` starts at 1 again for each family of each shop, and hidden texts take a number
        // too.
        return { id: world.newId(), storeId, family: family as TextFamily, msgContent, msgReply, isShow, sort: at + 1 }
      }),
    ),
  )
}
