import { modal } from '@/platform/ui'

const RULES =
  '您的“赠送”订单在被赠人”已填写收货地址且订单己发货(包邮商品)或您已支付运费情况下，您不可取消赠送或申请售后，具体请在订单详情查看”礼品规则“。'

/** Explains when a gift can no longer be cancelled. Returns whether the buyer has confirmed. */
export const explainGiving = (content = RULES) => modal({ title: '温馨提示', content, showCancel: false })
