/*
 * Holds texts, choices, upload settings and failure reports for the pages that work with the goods
 * form.
 */
import { uploadUrl } from '@/api/oss/common'
import { toast } from '@/platform/ui'
import { Refusal, reportAs, reportBriefly, UNCONFIRMED } from '@/utils/request'

export const NOTES = {
  pictures: '显示商品默认规格值的的第一张图，如需修改请在默认规格值处修改主图',
  slogan: '用于展示在用户端，用户不能进行线上购买，只是展示商品信息和提示语！',
  fee: '“固定运费”与商品购买数量相关联，例如：“运费”=固定运费 × 购买数量',
  template: '商品运费计算模板，若无该类型模板，请前往“首页”—“物流管理”—“运费模板”中新增运费模板',
}

export const MEGABYTE = 1024 * 1024
const TOO_LARGE = 413

export const pictureTarget = () => ({
  serverUrl: uploadUrl({ source: 'goods' }, 'v3/goods/seller/mobile/picture/upload'),
  token: true,
  named: true,
})

export const reportGoodsSaveFailure = reportAs({ title: '保存错误', lost: UNCONFIRMED })

export function reportUpload(failure: unknown) {
  // A refusal with this code shows the message that came with it; every other failure goes to
  // `reportBriefly`.
  if (failure instanceof Refusal && failure.code === TOO_LARGE) toast(failure.message, { duration: 2000 })
  else reportBriefly(failure)
}

export const YES_NO = [
  { value: '1', label: '是' },
  { value: '0', label: '否' },
]
export const SEVEN_DAYS = [
  { value: '1', label: '支持7天无理由退换货' },
  { value: '0', label: '不支持7天无理由退换货' },
]
/**
 * `factsOf` picks these by position, so the choice for true must stay first.
 */
export const SELL_NOW = [
  { value: true, label: '立即上架' },
  { value: false, label: '暂不售卖,放入仓库中' },
]
