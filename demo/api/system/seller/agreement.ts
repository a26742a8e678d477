/*
 * Gives sellers the entry agreement, built as HTML from `TERMS`, and other agreements by their
 * code.
 */
import type * as calls from '@/api/system/seller/agreement'
import { agreements } from '../../../areas/boot/agreements'
import { refuse, type Answers } from '../../../core'

/**
 * Each heading maps to its paragraph. The order here is the order on the page.
 */
const TERMS = {
  '一、谁可以开店':
    '农户、合作社、个体工商户和企业都可以申请。农户凭身份证即可，企业还需提供营业执照。所填信息应当真实、有效，变更后请及时更新。',
  '二、经营范围': '网店只能在审核通过的经营类目内发布商品。食品、农资等类目需提供相应的许可证，并保证其在有效期内。',
  '三、费用与结算':
    '入驻费按所选的网店等级和开店时长计算，审核通过后一次缴纳。货款按您选择的结算方式，转入默认的结算账号。',
  '四、对买家的承诺': '如实描述商品，不缺斤少两，不以次充好；买家付款后48小时内发货；生鲜坏果按平台售后规则赔付。',
  '五、违规与退出': '违反本协议的，平台可以下架商品、暂停或关闭网店。您也可以在结清全部订单后申请关店。',
}

export default {
  'GET v3/system/seller/mobile/agreement/detail': () => ({
    title: '商户入驻协议',
    content: Object.entries(TERMS)
      .map(([heading, text]) => `<h3 style="margin:16px 0 6px">${heading}</h3><p>${text}</p>`)
      .join(''),
  }),
  'GET v3/system/seller/mobile/agreement/agreementDetail': ({ data }) => {
    const { content } = agreements.find((one) => one.agreementCode === data.agreementCode) ?? refuse(255, '协议不存在')
    // Escapes the HTML whatever the code, so the app must unescape it. The entry agreement above
    // is sent as plain HTML.
    return { content: content.replaceAll('<', '&lt;').replaceAll('>', '&gt;') }
  },
} satisfies Answers<typeof calls>
