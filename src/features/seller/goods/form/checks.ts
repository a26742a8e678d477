/*
 * Decides whether a goods form may be sent and which message the seller gets if not. Each check
 * returns a list of messages, with false or undefined where nothing is wrong, and `formMessage`
 * runs a whole list of checks and passes the results on in order. The order of the checks, and of
 * the entries within a check, therefore decides which message wins when several apply.
 */
import { firstMessage, isBlank } from '@/utils/checks'
import { CHARGE, FREIGHT, KIND } from '../kinds'
import { fitting, missingPictures } from '../spec/handOver'
import { productMessage } from '../spec/productChecks'
import { DELIVERY_TIMES, DETAILS_AS_PICTURES, isPickedUp, type GoodsForm } from './record'

/** Which pictures are still uploading. */
export interface Pending {
  main: boolean
  licence: boolean
  /**
   * Matters only when the details are pictures; the other two are checked for goods of every kind.
   */
  details: boolean
}

export type FormCheck = (form: GoodsForm, pending: Pending) => (string | false | undefined)[]

const needs = (value: unknown, message: string) => isBlank(value) && message

export const hasDurations = (kind: number) => kind !== KIND.virtual && kind !== KIND.booking

const uploads: FormCheck = (_, { main, licence }) => [(main || licence) && '上传图片正在处理中，请稍后']

const basics: FormCheck = ({ goodsInfo: info, model1, freigType, deliveryType }) => {
  // Freight is checked for physical goods alone. An empty fee counts as 0 in the comparison below,
  // so just the message about the missing fee applies to it.
  const isPhysical = info.isVirtualGoods === KIND.physical
  const hasFee = isPhysical && freigType === FREIGHT.fixed
  return [
    needs(info.goodsName, '请输入商品名称'),
    !info.isVirtualGoods && '请选择商品类型',
    needs(model1.areaInfo, '请选择商品供货地'),
    needs(model1.companyAddress, '请输入商品供货地详细地址'),
    needs(info.originAreaInfo, '请选择商品产地'),
    needs(info.originAddress, '请输入商品产地详细地址'),
    needs(info.dispatchAreaInfo, '请选择商品发货地'),
    needs(info.dispatchAddress, '请输入商品发货地详细地址'),
    isPhysical && !freigType && '请选择运费类型',
    hasFee && needs(info.freightFee, '请输入固定运费'),
    hasFee && Number(info.freightFee) < 0 && '运费必须大于等于0',
    isPhysical && freigType === FREIGHT.template && needs(info.freightId, '请选择运费模板'),
    info.isVirtualGoods !== KIND.booking && needs(deliveryType, '请选择配送方式'),
  ]
}

/**
 * An empty value passes, '-3' fails both entries and gets the first message, and '1.5' fails the
 * second.
 */
const virtualSales: FormCheck = ({ goodsInfo: { virtualSales: sales } }) => [
  Number(sales) < 0 && '虚拟销量必须大于等于0',
  !/^\d*$/.test(String(sales ?? '')) && '虚拟销量必须是整数',
]

const pickup: FormCheck = (form) =>
  isPickedUp(form)
    ? [
        needs(form.goodsInfo.deliveryPhone, '请输入自提电话'),
        needs(form.goodsInfo.deliveryAreaInfo, '请选择自提地址'),
        needs(form.goodsInfo.deliveryAddress, '请输入自提详细地址'),
      ]
    : []

/**
 * Takes the last of the messages; if no picture is missing, the entry is undefined and passes.
 */
const specPictures: FormCheck = ({ specGroupList, goodsInfo }) => [
  missingPictures(fitting(specGroupList, goodsInfo.isVirtualGoods)?.specInfoList ?? []).at(-1),
]

/** Checks every product. The message about the last faulty one comes first. */
const products =
  ({ marketPrice = false } = {}): FormCheck =>
  ({ specGroupList, goodsInfo: { isVirtualGoods }, yunfeiType }) => {
    // Without a fitting hand-over there is nothing to check here, but one with no products is
    // refused. For a booking, a single row with a period is enough.
    const rows = fitting(specGroupList, isVirtualGoods)?.productList
    if (!rows) return []
    if (!rows.length) return ['请选择商品规格']
    if (isVirtualGoods === KIND.booking)
      return [!rows.some((row) => row.productPeriodList?.length) && '请输入商品价格和时间段']
    // Goods bought at the shop are not shipped, so they need no weight and no size.
    const charged = isVirtualGoods === KIND.atShop ? CHARGE.piece : yunfeiType
    return rows
      .map((row) =>
        marketPrice && Number(row.marketPrice) < 0 ? '商品规格市场价必须大于等于0' : productMessage(row, charged),
      )
      .reverse()
  }

const details: FormCheck = ({ goodsInfo: { detailsType, detailsImgs } }, pending) =>
  detailsType === DETAILS_AS_PICTURES
    ? [needs(detailsImgs, '请上传商品详情图片'), pending.details && '商品详情图片上传处理中，请稍等']
    : []

const durations: FormCheck = ({ goodsInfo: info }) =>
  hasDurations(info.isVirtualGoods)
    ? [
        needs(info.dispatchDuration.duration, '请填写发货时间'),
        needs(info.pickupDuration.duration, '请填写提货时间'),
        ...DELIVERY_TIMES.map(({ key, label }) => needs(info[key], `请填写${label}配送时间`)),
      ]
    : []

export const PUBLISH_CHECKS = [
  uploads,
  basics,
  virtualSales,
  pickup,
  products({ marketPrice: true }),
  details,
  durations,
]
/**
 * Unlike publishing, editing checks the pictures of the specification values but not the market
 * price.
 */
export const EDIT_CHECKS = [uploads, basics, pickup, virtualSales, specPictures, products(), details, durations]

/**
 * Runs all checks before a message is chosen, so a check cannot rely on an earlier one having
 * passed.
 */
export const formMessage = (checks: FormCheck[], form: GoodsForm, pending: Pending) =>
  firstMessage(...checks.flatMap((check) => check(form, pending)))
