import { modal } from '@/platform/ui'

const RULES =
  '您的“赠送”订单在被赠人”已填写收货地址且订单己发货(包邮商品)或您已支付运费情况下，您不可取消赠送或申请售后，具体请在订单详情查看”礼品规则“。'

/** Says what a giver can no longer undo; answers whether it was confirmed. */
export const explainGiving = (content = RULES) => modal({ title: '温馨提示', content, showCancel: false })
