/*
 * Turns a goods form into labelled texts for display, and prepares its products for the matrix
 * editor. `factsOf` builds one list of facts for each card; `when` leaves out facts that do not
 * apply, and cards left empty are dropped. Codes become text through `labelOf`. `asMatrix` works
 * on a hand-over alone and takes no part in building the facts.
 */
import type { Option } from '@/components/controls/types'
import { deliveryWays, FREIGHT, goodsFreeList, goodsTypeList, KIND, labelOf, PICKUP, reserveLabelList } from '../kinds'
import type { SpecsAndProducts } from '../spec/handOver'
import { isSet } from '../values'
import { NOTES, SELL_NOW, SEVEN_DAYS, YES_NO } from './common'
import type { GoodsForm } from './record'

export interface Fact {
  label: string
  value: string | number | null | undefined
  note?: string
  /**
   * Set on the specification row alone, even when it has no products yet.
   */
  opensProducts?: boolean
}

/**
 * Indexed by kind minus 1, so kind 2 reads the second text. A kind beyond these three takes its
 * label from `goodsTypeList`.
 */
const KINDS = ['实物商品(需要物流)', '虚拟商品(无需物流)', '线上展示']

const fact = (label: string, value: Fact['value'], note?: string): Fact => ({ label, value, note })
/**
 * 0 keeps its unit, as in '0元'; null, undefined and '' give an empty text instead of a lone unit.
 */
const withUnit = (value: Fact['value'], unit: string) => ((value ?? '') === '' ? '' : `${value}${unit}`)
/**
 * Returns a list so that callers can spread it: a hidden fact then adds nothing, not even an empty
 * row.
 */
const when = (isShown: boolean, ...facts: Fact[]) => (isShown ? facts : [])

/** Returns the rows of the view page, grouped by card. */
export function factsOf(form: GoodsForm, templates: Option[] = []): Fact[][] {
  const { goodsInfo: info, model1, freigType, deliveryType, specGroupList } = form
  const kind = info.isVirtualGoods
  // This is '' without a hand-over and a number otherwise; '' and 0 both lead to the text that
  // asks for specifications.
  const count = specGroupList && specGroupList.productList.length
  // Built for every kind of goods, but shown for physical goods alone.
  const freight =
    freigType === FREIGHT.fixed
      ? fact('运费', withUnit(info.freightFee, '元'), NOTES.fee)
      : fact('运费模板', labelOf(templates, info.freightId), NOTES.template)
  const reserves = info.reserveInfoList.map(
    ({ reserveType, reserveName, isRequired }) =>
      `${reserveName}（${labelOf(reserveLabelList, reserveType)}${isSet(isRequired) ? '，必填' : ''}）`,
  )
  // The pickup card is an empty list unless pickup is among the ways of delivery, and the filter
  // at the end removes it.
  return [
    [
      fact('网店名称', info.storeName),
      fact('帮扶单位', info.helpUnit),
      fact('标题', info.goodsName),
      fact('广告语', info.goodsBrief),
      ...when(kind === KIND.physical, fact('运费类型', labelOf(goodsFreeList, freigType)), freight),
    ],
    [
      fact('商品分类', info.categoryPath),
      { ...fact('商品规格', count ? `${count}个规格` : '请选择商品规格'), opensProducts: true },
      fact('供货地', model1.areaInfo),
      fact('详细地址', model1.companyAddress),
      fact('商品类型', KINDS[kind - 1] ?? labelOf(goodsTypeList, kind)),
      ...when(kind === KIND.display, fact('提示语', info.displaySlogan, NOTES.slogan)),
      fact('网店分类', info.storeInnerLabelList.map(({ innerLabelName }) => innerLabelName).join('、')),
      fact('发货时间', withUnit(info.deliveryDuration, '小时')),
      fact('商品服务', info.goodsLabelList?.map(({ goodsLabelName }) => goodsLabelName).join('、')),
      fact('配送方式', deliveryType.map((way) => labelOf(deliveryWays('快递物流'), way)).join('、')),
    ],
    when(
      deliveryType.includes(PICKUP),
      fact('自提电话', info.deliveryPhone),
      fact('自提地址', info.deliveryAreaInfo),
      fact('详细地址', info.deliveryAddress),
    ),
    [
      fact('售后服务', labelOf(SEVEN_DAYS, info.isSupportSevenDayReturn)),
      fact('虚拟销量', info.virtualSales),
      ...when(
        kind === KIND.virtual,
        fact('退款服务', isSet(info.afterSaleService) ? '支持退款' : '不支持退款'),
        fact('用户预留信息', reserves.join('、')),
      ),
      fact('商品推荐', labelOf(YES_NO, info.storeIsRecommend)),
      fact('专票信息', isSet(info.isVatInvoice) ? '开具专票' : '不开具专票'),
      fact('发布状态', SELL_NOW[info.sellNow ? 0 : 1].label),
    ],
  ].filter((facts) => facts.length)
}

/** Prepares products for the matrix editor. It cannot show periods, so a booking becomes one row for each value. */
export const asMatrix = ({ specInfoList, productList }: SpecsAndProducts): SpecsAndProducts => ({
  specInfoList,
  productList: productList.flatMap(({ productPeriodList, ...product }) =>
    productPeriodList?.length && product.specInfoList?.length
      ? product.specInfoList.map((value) => ({ ...product, specInfoList: [value] }))
      : product,
  ),
})
