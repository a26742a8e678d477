import { orderPayDoPay, type PayAnswer } from '@/api/business/front/orderPay'
import { miniRuntime } from '@/platform/miniProgram'
import { safeDecode } from '@/platform/page'
import { dataOf, Refusal } from '@/utils/request'

/** Payment that a web page inside the mini program requests. */
interface HandOver {
  h5Url?: string
  isBack?: unknown
  payParams?: PayAnswer['payData']
  orderSn?: string
  paySn?: string
  payMethod?: string
  isLong?: unknown
}

export interface Ending {
  text: string
  isPaid?: boolean
  /** Web page that opens after the payment. */
  url?: string
  /** Goes back, if possible, instead of opening `url`. */
  isBack?: boolean
}

function read(params: string): HandOver | undefined {
  // Try the text undecoded first. The router may have decoded it, and decoding it again would damage `h5Url`.
  for (const text of [params, safeDecode(params)]) {
    try {
      return Object(JSON.parse(text))
    } catch {
      continue
    }
  }
}

/** Returns the payment data for WeChat, or a message that says why there is none. */
async function handlePaymentByApi(paySn: string, payMethod: string, isLong: boolean) {
  const code = await miniRuntime.login().catch(() => '')
  if (!code) return '获取登录凭证失败'
  try {
    const fields = { paySn, code, codeSource: 1, payChannelType: Number(isLong), miniAppId: '' }
    const { actionType, payData } = await dataOf(
      orderPayDoPay({ payType: 'MINIAPP', payMethod, source: 'wxxcx', ...fields }),
    )
    return !actionType && payData && typeof payData === 'object' ? payData : '获取支付参数失败'
  } catch (failure) {
    return failure instanceof Refusal ? failure.message || '支付接口失败' : '获取支付参数失败'
  }
}

/** Makes the payment that a web page requests, and returns its result. */
export async function handlePayment(params?: string): Promise<Ending> {
  if (!params) return { text: '支付参数错误' }
  const record = read(params)
  if (!record) return { text: '支付参数解析失败' }
  const { payParams, orderSn, paySn, payMethod = '' } = record
  const url = String(record.h5Url ?? '')
  const failed = (text: string) => ({ text, url, isBack: !!record.isBack })
  const isLong = Number(record.isLong) === 1
  const ready = orderSn && typeof payParams === 'object' && payParams
  const serial = ready ? orderSn : paySn
  if (!serial) return failed('支付参数错误')

  const given = ready || (await handlePaymentByApi(serial, payMethod, isLong))
  if (typeof given === 'string') return failed(given)
  const { timeStamp, nonceStr, signType, paySign } = given
  try {
    await miniRuntime.requestPayment({
      provider: 'wxpay',
      timeStamp,
      nonceStr,
      package: isLong ? given.package : given.packageValue,
      signType: signType || 'MD5',
      paySign,
    })
  } catch {
    return failed('支付失败')
  }
  return {
    text: '支付成功',
    isPaid: true,
    url: url && `${url}${url.includes('?') ? '&' : '?'}paySuccess=1&paySn=${serial}`,
  }
}
