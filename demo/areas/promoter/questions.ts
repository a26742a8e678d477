/** Frequently asked questions and their answers (HTML), by category. */
const TEXTS: Record<string, [question: string, answer: string][]> = {
  新手入门: [
    [
      '推手是做什么的？',
      '<p><strong>把好东西分享给乡亲，成交就有佣金。</strong></p><p>不用进货，不用发货，售后也由网店负责。</p>' +
        '<p><img src="/img/banner/megaphone-peach.svg?text=分享就能赚"></p>',
    ],
    ['怎样成为推手？', '<p>打开个人中心，按页面上的方式申请或购买礼包。</p>'],
  ],
  佣金结算: [
    ['佣金什么时候到账？', '<p>买家付款后佣金先冻结，确认收货后转入余额。</p>'],
    ['买家退款了，佣金还有吗？', '<p>退款的商品不计佣金，已到账的会从余额中收回。</p>'],
  ],
  推手小店: [['怎样把商品放进小店？', '<p>在小店点“添加商品”，或在商品详情点“加入我的小店”。</p>']],
  分享商品: [['发链接还是发海报？', '<p>都可以。群里适合发链接，朋友圈适合发海报。</p>']],
  邀请下级: [['下级会被别人抢走吗？', '<p>不会。每位会员只绑定一次推荐人。</p>']],
  推手等级: [['怎样升级？', '<p>邀请人数达到要求后自动升级。</p>']],
  推手订单: [['什么是二级推手订单？', '<p>你的下级再邀请的会员所下的订单。</p>']],
  余额提现: [['佣金可以提现吗？', '<p>可以，在“我的钱包”里申请提现。</p>']],
  推手礼包: [['礼包要买几次？', '<p>只买一次，付款后立即成为推手。</p>']],
  售后问题: [['买家找我退货怎么办？', '<p>请买家在订单里申请售后，由网店处理。</p>']],
  账号安全: [['有人向我要验证码怎么办？', '<p>不要给。平台不会向你索要验证码和支付密码。</p>']],
  活动公告: [],
}

/**
 * Ids follow the position in `TEXTS`, from 1. Moving or inserting a category changes the ids after
 * it, and the ids of their questions too, so add new ones at the end.
 */
export const categories = Object.keys(TEXTS).map((categoryName, at) => ({ categoryId: at + 1, categoryName }))

/**
 * The first question of category 1 gets 101, the second of category 2 gets 202. More than 100
 * questions in a category would run into the ids of the next. A category without questions adds
 * nothing here but stays in `categories`.
 */
export const problems = categories.flatMap(({ categoryId, categoryName }) =>
  TEXTS[categoryName].map(([problemContent, answer], at) => ({
    problemId: categoryId * 100 + at + 1,
    categoryId,
    problemContent,
    answer,
  })),
)
