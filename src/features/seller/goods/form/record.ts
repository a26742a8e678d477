/*
 * Defines the state of the goods form and converts a stored record into it. `defaultForm` gives
 * the state of a new form; `formOf` starts from it, lays the record over it and converts the
 * fields whose types differ. `PLACE_KEYS`, `CATEGORY_KEYS` and `DELIVERY_TIMES` name fields that
 * come in series, so that code can loop over them. `setPlace`, `copyPlace` and `beginRules` change
 * the form they are given, while `settledBy` returns fields for the caller to merge.
 */
import type {
  ChoiceField,
  DeliveryTimeField,
  GoodsRecord,
  GoodsRefundRule,
  PickupField,
  PlaceField,
  ReserveInfo,
} from '@/api/goods/seller/goodsRecord'
import { recordIn } from '@/utils/jsonText'
import type { Id } from '@/utils/types'
import type { Level } from '../category/useCascade'
import { FREIGHT, KIND, PICKUP } from '../kinds'
import { asHandOver, shownPictures, specPictures, type ShownPicture, type SpecsAndProducts } from '../spec/handOver'
import { isSet, recordsIn } from '../values'

/**
 * The request carries this as JSON text: `durationOf` parses it and `publishBody` writes it.
 */
export interface Duration {
  duration: Id
  unit: string
}

interface DetailPicture {
  img: string
  sort: Id
}

/** Fields whose types differ between the form and the backend. */
interface Held extends Record<ChoiceField, string> {
  /**
   * Must be a number, because it is compared with `KIND` by `===`; `formOf` converts a stored '1'
   * to 1.
   */
  isVirtualGoods: number
  /**
   * null if the stored record does not say.
   */
  sellNow: boolean | null
  imageList: ShownPicture[]
  detailsImgs: DetailPicture[]
  dispatchDuration: Duration
  pickupDuration: Duration
  goodsRefundRuleDTOList: GoodsRefundRule[]
  reserveInfoList: ReserveInfo[]
  storeInnerLabelList: NonNullable<GoodsRecord['storeInnerLabelList']>
}
/**
 * `Omit` is needed because a plain intersection would demand both types of a field at once, such
 * as string and number.
 */
export type GoodsInfo = Omit<GoodsRecord, keyof Held> & Held

/** Fields of the supply place (供货地): the form's names and the backend's names. */
export const SUPPLY_KEYS = {
  companyProvinceCode: 'supplyProvinceCode',
  companyCityCode: 'supplyCityCode',
  companyAreaCode: 'areaCode',
  companyTownCode: 'townCode',
  communityCode: 'communityCode',
  villageCode: 'villageCode',
  areaInfo: 'areaInfo',
} as const
type SupplyKey = keyof typeof SUPPLY_KEYS

export interface GoodsForm {
  goodsInfo: GoodsInfo
  /** The products of this form. The storage key of the same name only passes products to an editor. */
  specGroupList: SpecsAndProducts | ''
  /**
   * One entry for each level from the top; the entry at index 0 belongs to `categoryId1`.
   */
  categoryList: Level[]
  checkTagValue: Id[]
  /**
   * Holds the supply place under the form's names, apart from `goodsInfo`; `companyAddress` is
   * sent as `address`.
   */
  model1: Partial<Record<SupplyKey | 'companyAddress', string>>
  /** How the freight template that was chosen last charges: a value of `CHARGE`. */
  yunfeiType: number
  freigType: number
  deliveryType: string[]
}

/** Whether buyers can pick the goods up. A booking has no delivery, even if the form still holds ways of delivery. */
export const isPickedUp = ({ goodsInfo, deliveryType }: GoodsForm) =>
  goodsInfo.isVirtualGoods !== KIND.booking && deliveryType.includes(PICKUP)

/**
 * Widest level first. Codes are matched to levels by position, so the order must stay.
 */
const LEVELS = ['Province', 'City', 'Area', 'Town', 'Community', 'Village'] as const

/** The fields of each place: its codes from the province down, then its full name. */
export const PLACE_KEYS = {
  supply: Object.keys(SUPPLY_KEYS) as SupplyKey[],
  origin: [...LEVELS.map((level) => `origin${level}Code` as const), 'originAreaInfo'] satisfies PlaceField[],
  dispatch: [...LEVELS.map((level) => `dispatch${level}Code` as const), 'dispatchAreaInfo'] satisfies PlaceField[],
  pickup: [...LEVELS.slice(0, 5).map((level) => `delivery${level}Code`), 'deliveryAreaInfo'] as PickupField[],
}
export type PlaceName = keyof typeof PLACE_KEYS
/**
 * `publishBody` deletes these from the request if the goods are not picked up.
 */
export const PICKUP_KEYS: PickupField[] = [...PLACE_KEYS.pickup, 'deliveryPhone', 'deliveryAddress']

const holderOf = (form: GoodsForm, place: PlaceName) =>
  (place === 'supply' ? form.model1 : form.goodsInfo) as Record<string, unknown>

/**
 * `chosen` lists the levels from the province down. With 四川省 and 成都市 chosen, the first two codes
 * are set, the deeper ones become '' so that none remains from an earlier place, and the full name
 * becomes 四川省成都市.
 */
export function setPlace(form: GoodsForm, place: PlaceName, chosen: { code: Id; name: string }[]) {
  const keys: string[] = PLACE_KEYS[place]
  const holder = holderOf(form, place)
  keys.slice(0, -1).forEach((key, at) => (holder[key] = chosen[at]?.code ?? ''))
  holder[keys.at(-1)!] = chosen.map(({ name }) => name).join('')
}

/**
 * Pairs the keys by position, so both places need the same number of levels. Supply, origin and
 * dispatch have seven keys each; pickup has six, as it has no village.
 */
export function copyPlace(form: GoodsForm, from: PlaceName, to: PlaceName) {
  PLACE_KEYS[to].forEach((key, at) => (holderOf(form, to)[key] = holderOf(form, from)[PLACE_KEYS[from][at]] ?? ''))
}

export const DELIVERY_TIMES: { key: DeliveryTimeField; label: string; unit: string }[] = [
  { key: 'internationalDeliveryTime', label: '国际', unit: '天' },
  { key: 'domesticDeliveryTime', label: '国内', unit: '天' },
  { key: 'withinProvinceDeliveryTime', label: '省内', unit: '天' },
  { key: 'withinCityDeliveryTime', label: '市内', unit: '天' },
  { key: 'withinCountyDeliveryTime', label: '县内', unit: '天' },
  { key: 'withinTownDeliveryTime', label: '镇内', unit: '小时' },
  { key: 'withinCommunityDeliveryTime', label: '社区内', unit: '小时' },
  { key: 'withinVillageDeliveryTime', label: '小区内', unit: '小时' },
]

export const CATEGORY_KEYS = ([1, 2, 3, 4, 5, 6, 7] as const).map((level) => `categoryId${level}` as const)
export const DISPLAY_SLOGAN = '该商品只做展示，如有兴趣，请联系线下商家：姓名，联系电话。'
export const DETAILS_AS_PICTURES = 2
/** The edit form's value for "不支持退款". The publish form and the backend use "0". */
export const NO_REFUND = '2'

/**
 * `defaultForm` sets these to '', so a new form holds a text for each of them and not undefined.
 */
const EMPTY_AT_FIRST = [
  ...['goodsName', 'goodsBrief', 'goodsShelfLifeNew', 'salesLicense', 'categoryPath', 'brandId', 'goodsDetails'],
  ...['virtualSales', 'originAddress', 'dispatchAddress', 'deliveryPhone', 'deliveryDuration', 'freightFee'],
  ...[CATEGORY_KEYS, PLACE_KEYS.origin, PLACE_KEYS.dispatch, PLACE_KEYS.pickup].flat(),
  ...DELIVERY_TIMES.map(({ key }) => key),
]

/**
 * A default applies just where the stored text lacks the field; without a text the duration is
 * empty and its unit is the hour.
 */
const durationOf = (text?: unknown): Duration => {
  return { duration: '', unit: 'hour', ...recordIn<Duration>(text) }
}

/**
 * Builds new arrays and objects on each call, so two forms share no state.
 */
export const defaultForm = (): GoodsForm => ({
  goodsInfo: {
    ...Object.fromEntries(EMPTY_AT_FIRST.map((key) => [key, ''])),
    isVirtualGoods: KIND.physical,
    standardType: '1',
    storeInnerLabelList: [],
    goodsLabelList: [],
    imageList: [],
    detailsType: DETAILS_AS_PICTURES,
    detailsImgs: [],
    displaySlogan: DISPLAY_SLOGAN,
    sellNow: true,
    storeIsRecommend: '1',
    isCashback: '0',
    isVatInvoice: '0',
    invoiceTaxType: '1',
    isOnePiece: '2',
    dispatchDuration: durationOf(),
    pickupDuration: durationOf(),
    isSupportSevenDayReturn: '1',
    afterSaleService: '0',
    goodsRefundRuleDTOList: [],
    reserveInfoList: [],
  },
  specGroupList: '',
  categoryList: [],
  checkTagValue: [],
  model1: {},
  yunfeiType: 1,
  freigType: FREIGHT.fixed,
  deliveryType: [],
})

export const blankRule = (): GoodsRefundRule => ({
  startTime: '',
  beforeHour: '',
  penaltyPercent: '',
  penaltyPercentStr: '',
  startHour: '',
  startMin: '',
})
/**
 * Unlike `blankRule`, this starts with values: midnight, 0 hours before and a penalty of 0.
 */
const firstRule = (): GoodsRefundRule => ({
  startTime: '00:00',
  beforeHour: 0,
  penaltyPercent: '',
  penaltyPercentStr: 0,
  startHour: 0,
  startMin: 0,
})

/** Returns the fields that are fixed for this kind of goods. They replace what the seller entered for another kind. */
export const settledBy = (kind: number): GoodsRecord => ({
  ...(kind === KIND.atShop && { freightFee: '0', freightId: '' }),
  ...((kind === KIND.atShop || kind === KIND.booking) && { isSupportSevenDayReturn: 0 }),
})

/** Adds a first refund rule to a booking that can be refunded. */
export function beginRules({ goodsInfo: info }: GoodsForm) {
  // Repeated calls add nothing more, since a list that already has rules is left alone.
  if (info.isVirtualGoods === KIND.booking && isSet(info.afterSaleService) && !info.goodsRefundRuleDTOList.length)
    info.goodsRefundRuleDTOList.push(firstRule())
}

/**
 * 8 becomes '08', and a missing part becomes '00'.
 */
const twoDigits = (part: unknown) => String(part ?? '').padStart(2, '0')

/**
 * Does the reverse of `sentRule`: a `penaltyPercent` of 0.29 becomes 29. Rounding is needed
 * because 0.29 * 100 is slightly below 29 in floating point, and `|| 0` replaces a result that is
 * not a number.
 */
const rulesOf = ({ refundRule }: GoodsRecord) =>
  recordsIn<GoodsRefundRule>(recordIn(refundRule)).map((rule) => ({
    ...rule,
    penaltyPercentStr: Math.round(Number(rule.penaltyPercent) * 100) || 0,
    startTime: `${twoDigits(rule.startHour)}:${twoDigits(rule.startMin)}`,
  }))

/** Converts a stored goods into the form of the edit and view pages. */
export function formOf(answer: GoodsRecord): GoodsForm {
  const blank = defaultForm()
  // A null in the record overwrites the default here, so several fields get their fallback again
  // in the result below.
  const info = { ...blank.goodsInfo, ...answer }
  const kind = Number(info.isVirtualGoods)
  const handOver = asHandOver(answer)
  // Replaces just null and undefined, so a stored 0 stays '0'. The fields written with `||` below
  // replace 0 too: a `standardType` of 0 becomes '1'.
  const asText = (value: unknown, missing: string) => String(value ?? missing)
  // Translates the backend's names into the form's; used only if the record has a province code.
  const supply = Object.entries(SUPPLY_KEYS).map(([held, sent]) => [held, answer[sent] ?? ''])
  // A record with a `freightId` uses a template and loses its fixed fee; any other counts as
  // having a fixed fee. Main pictures come from the specification values if `specPictures` returns
  // some, otherwise from `imageList`. `categoryPath` is split at '->', and the name at index 0
  // gets the id in `categoryId1`.
  return {
    ...blank,
    goodsInfo: {
      ...info,
      isVirtualGoods: kind,
      brandId: answer.brandId ?? '',
      sellNow: info.sellNow == null ? null : !!Number(info.sellNow),
      standardType: String(answer.standardType || 1),
      isOnePiece: String(answer.isOnePiece || 2),
      isVatInvoice: String(answer.isVatInvoice || 0),
      invoiceTaxType: String(answer.invoiceTaxType || 1),
      isCashback: asText(answer.isCashback, '0'),
      storeIsRecommend: asText(answer.storeIsRecommend, '1'),
      isSupportSevenDayReturn: kind === KIND.booking ? '0' : asText(answer.isSupportSevenDayReturn, ''),
      afterSaleService: Number(answer.afterSaleService) ? '1' : NO_REFUND,
      dispatchDuration: durationOf(answer.dispatchDuration),
      pickupDuration: durationOf(answer.pickupDuration),
      detailsType: DETAILS_AS_PICTURES,
      detailsImgs: recordsIn(recordIn(answer.detailsImgs)),
      imageList: specPictures(handOver?.specInfoList) ?? shownPictures(answer.imageList),
      goodsRefundRuleDTOList: kind === KIND.booking ? rulesOf(answer) : [],
      reserveInfoList: recordsIn(answer.reserveInfoList),
      storeInnerLabelList: recordsIn(answer.storeInnerLabelList),
      ...(answer.freightId ? { freightFee: '' } : { freightId: '' }),
    },
    specGroupList: handOver ?? '',
    categoryList: (answer.categoryPath?.split('->') ?? [])
      .filter(Boolean)
      .map((name, at) => ({ id: answer[CATEGORY_KEYS[at]] ?? '', name })),
    checkTagValue: (answer.goodsLabelList ?? []).map(({ goodsLabelId }) => goodsLabelId),
    model1: { ...(answer.supplyProvinceCode && Object.fromEntries(supply)), companyAddress: answer.address ?? '' },
    freigType: answer.freightId ? FREIGHT.template : FREIGHT.fixed,
    deliveryType: answer.deliveryType ? String(answer.deliveryType).split(',') : [],
  }
}
