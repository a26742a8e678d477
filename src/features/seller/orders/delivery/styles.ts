/*
 * Describes the five ways to deliver an order in one table, where an entry holds a style's texts,
 * its check and the builder of its request. A draft goes to `faultOf` first and to `bodyOf` once
 * no fault is left: the builders assert with `!` that values such as the style or the cargo are
 * set, and it is the checks that make sure of this. What the seller may pick is worked out from
 * the same table, by matching `supportKey` with the names that the backend supports.
 */
import type { LogisticStyle, SellerDelivery } from '@/api/business/seller/logistics'
import type { SenderRecord } from '@/api/business/seller/orderInfo'
import type { OrderProduct, SellerOrder } from '@/api/business/seller/orderInfo'
import type { FreightSpec } from '@/api/travel/seller/courier'
import { firstMessage, isBlank, mobileMessage, must, type Check } from '@/utils/checks'
import { Format } from '@/utils/dates'
import { twoDecimals } from '@/utils/money'
import { DINE_IN, PICK_UP } from '../buttons'
import type { Fact } from '../facts'
import { isAhead, regionOf, type DeliveryForm } from './form'

/** Everything that a delivery request is made from. */
export interface Draft {
  form: DeliveryForm
  order: SellerOrder
  pickups: OrderProduct[]
  history?: SenderRecord | null
  cargo?: FreightSpec
}

/**
 * An input of the form that a style adds through `rows`; `key` names the form field that it fills.
 */
interface TextRow {
  key: 'expressNumber' | 'contactName' | 'contactPhone' | 'ownCourierName' | 'ownCourierPhone'
  label: string
  placeholder: string
  /** Message below an empty field. `phone` checks a phone number. Neither blocks the submit: only `fault` does. */
  required: string
  phone?: Check
}

/**
 * `fault` returns the message to show, or `undefined` if the draft can be sent. `body` leaves out
 * the order number and the style because `bodyOf` adds them for every style.
 */
interface Style {
  label: string
  supportKey: string
  rows?: TextRow[]
  fault(draft: Draft): string | undefined
  body(draft: Draft): Omit<SellerDelivery, 'orderSn' | 'logisticStyle'>
}

/**
 * Anchored at both ends: 13800000003 passes, but a space, a prefix such as +86 or a twelfth digit
 * fails.
 */
const MOBILE = /^1\d{10}$/
/**
 * Gives `false` for a filled value, so that the checks can be listed as arguments of
 * `firstMessage`.
 */
const missing = (value: unknown, message: string) => isBlank(value) && message
/**
 * The pattern stops at the minute and the seconds are fixed: a moment at 30 minutes and 45 seconds
 * past the hour is sent as 30:00.
 */
const timeText = (moment: number) => `${Format(new Date(moment), 'yyyy-MM-dd hh:mm')}:00`

/**
 * A history without a province code does not supply the region; the form does. The address and
 * phone still come from the history and stand after the spread, so they win over keys of the same
 * name in the region. `?? undefined` turns `null` into a value that JSON leaves out.
 */
const sender = ({ form, history }: Draft) => ({
  ...regionOf(history?.provinceCode ? history : form.region),
  addressAll: history?.addressAll ?? undefined,
  telPhone: history?.telPhone ?? undefined,
})

export const STYLES: Record<LogisticStyle, Style> = {
  platform: {
    label: '平台配送',
    supportKey: 'logistics_type_platform_distribution',
    // The negated comparison also catches text that is no number: "abc" becomes NaN, and NaN >= 1
    // is false. So 0.5 and "abc" are refused, while 1 passes.
    fault: ({ form, cargo }) =>
      firstMessage(
        !cargo && '请选择货物规格',
        missing(form.senderName, '请填写寄件人姓名'),
        missing(form.senderPhone, '请填写寄件人电话'),
        mobileMessage(form.senderPhone, '寄件人电话'),
        missing(form.region?.addressAll, '请选择寄件人地址'),
        missing(form.detailAddress, '请填写寄件人详细地址'),
        missing(form.payAmount, '请输入配送金额'),
        !(Number(form.payAmount) >= 1) && '配送金额最低1元起',
        !isAhead(form.pickUpAt) && '请选择期望取件时间',
        !isAhead(form.arriveAt) && '请选择期望送达时间',
      ),
    // `cargo!` and the two times rely on `fault` having run on this draft. The sender's phone
    // fills both phone fields.
    body: ({ form, cargo }) => ({
      name: form.senderName,
      telPhone: form.senderPhone,
      telMobile: form.senderPhone,
      ...form.region,
      detailAddress: form.detailAddress,
      expectPickUpTime: timeText(form.pickUpAt!),
      expectArriveTime: timeText(form.arriveAt!),
      payAmount: form.payAmount,
      remark: form.remark ?? '',
      specificationsId: cargo!.id,
      specificationsName: cargo!.specName,
    }),
  },

  seller_self: {
    label: '商户自配',
    supportKey: 'logistics_type_seller_self_delivery',
    rows: [
      { key: 'ownCourierName', label: '配送人姓名', placeholder: '请填写联系人', required: '请填写配送人姓名' },
      {
        key: 'ownCourierPhone',
        label: '配送人电话',
        placeholder: '请填写联系方式',
        required: '请填写电话号码',
        phone: must(MOBILE, '电话号码格式不正确'),
      },
    ],
    // Asks just for filled fields; the phone pattern in `rows` gives a hint below the input and
    // has no say here.
    fault: ({ form }) =>
      firstMessage(missing(form.ownCourierName, '请输入配送人姓名'), missing(form.ownCourierPhone, '请输入配送人电话')),
    // The name and phone must follow the spread: here `telPhone` is the courier's number and
    // replaces the one from the history.
    body: (draft) => ({ ...sender(draft), name: draft.form.ownCourierName, telPhone: draft.form.ownCourierPhone }),
  },

  pick_up_store: {
    label: '到店自提',
    supportKey: 'logistics_type_arrive_store_draw',
    // Lists three checks per product, product by product, so two products give six. An empty list
    // adds none.
    fault: ({ pickups }) =>
      firstMessage(
        ...pickups.flatMap((row) => [
          missing(row.deliveryPhone, '请输入网店联系电话'),
          missing(row.deliveryAreaInfo, '请选择寄件人地址'),
          missing(row.deliveryAddress, '请输入详细地址'),
        ]),
      ),
    // Region codes that are `null` or absent go out as empty strings; the address texts are passed
    // on as they are.
    body: ({ pickups }) => ({
      orderProductList: pickups.map((row) => ({
        productId: row.productId,
        orderProductId: row.orderProductId,
        goodsId: row.goodsId,
        deliveryPhone: row.deliveryPhone,
        deliveryProvinceCode: row.deliveryProvinceCode ?? '',
        deliveryCityCode: row.deliveryCityCode ?? '',
        deliveryAreaCode: row.deliveryAreaCode ?? '',
        deliveryTownCode: row.deliveryTownCode ?? '',
        deliveryAddress: row.deliveryAddress,
        deliveryAreaInfo: row.deliveryAreaInfo,
      })),
    }),
  },

  logistics: {
    label: '物流配送',
    supportKey: 'logistics_type_logistics_delivery',
    rows: [{ key: 'expressNumber', label: '快递单号', placeholder: '请填写快递单号', required: '请填写快递单号' }],
    fault: ({ form }) =>
      firstMessage(missing(form.expressId, '请选择物流公司'), missing(form.expressNumber, '请输入快递单号')),
    body: (draft) => ({ ...sender(draft), expressId: draft.form.expressId!, expressNumber: draft.form.expressNumber }),
  },

  no_need_logistics: {
    label: '无需物流',
    supportKey: 'logistics_type_no_logistics',
    rows: [
      { key: 'contactName', label: '联系人', placeholder: '请填写联系人', required: '请填写联系人' },
      {
        key: 'contactPhone',
        label: '联系方式',
        placeholder: '请填写联系方式',
        required: '请填写联系电话',
        phone: must(MOBILE, '联系电话格式不正确'),
      },
    ],
    // An order with a `qrCodeId` needs no contact. Otherwise the number must also match `MOBILE`,
    // and the check for an empty field comes first, to have its own message.
    fault: ({ form, order }) =>
      order.qrCodeId
        ? undefined
        : firstMessage(
            missing(form.contactName, '请填写联系人'),
            missing(form.contactPhone, '请填写联系方式'),
            must(MOBILE, '请输入正确的联系方式')(form.contactPhone),
          ),
    // Uses the same condition as `fault`: with a `qrCodeId` the spread gets `false`, which adds no
    // keys, so contact details typed earlier are not sent.
    body: (draft) => ({
      ...sender(draft),
      ...(!draft.order.qrCodeId && { name: draft.form.contactName, telMobile: draft.form.contactPhone }),
    }),
  },
}

/** Returns the delivery styles (发货方式) that the platform supports, limited by what the buyer chose. */
export const offeredStyles = (supported: { name: string }[], { userDeliveryType }: SellerOrder) =>
  supported.flatMap(({ name }) =>
    Object.entries(STYLES)
      .filter(
        ([value, style]) =>
          style.supportKey === name && (userDeliveryType !== DINE_IN || value === 'no_need_logistics'),
      )
      .map(([value, { label }]) => ({
        value,
        label,
        disabled: userDeliveryType === PICK_UP && value !== 'pick_up_store',
      })),
  )

/**
 * A draft without a style gets a message too, so `undefined` from here also means that a style is
 * chosen.
 */
export const faultOf = (draft: Draft) => {
  const style = draft.form.style && STYLES[draft.form.style]
  return style ? style.fault(draft) : '请选择发货方式'
}

/**
 * An absent amount is passed on as it is, so that the unit is not put behind nothing.
 */
export const bookingRows = (booking: SenderRecord): Fact[] => [
  ['寄件人姓名', booking.name],
  ['寄件人电话', booking.telPhone],
  ['寄件人地址', booking.addressAll],
  ['详细地址', booking.detailAddress],
  ['配送金额', booking.payAmount && `${twoDecimals(booking.payAmount)}元`],
  ['期望取件时间', booking.expectPickUpTime],
  ['期望送达时间', booking.expectArriveTime],
  ['备注', booking.remark],
]

/**
 * Call it after `faultOf` has returned `undefined`; without a style the table lookup would throw.
 */
export const bodyOf = (draft: Draft): SellerDelivery => ({
  orderSn: draft.order.orderSn,
  logisticStyle: draft.form.style!,
  ...STYLES[draft.form.style!].body(draft),
})
