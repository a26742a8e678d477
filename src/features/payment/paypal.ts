import { settingGetSettings } from '@/api/system/front/setting'
import { providers, type PaymentOrder } from '@/platform/payment'
import { rowsOf } from '@/utils/request'

let settings: { clientId: string; environment: 'sandbox' | 'live' } | undefined

/** Loads the platform's PayPal account. The cashier calls this early, so that a payment need not wait for it. */
export async function getSetting() {
  const [clientId, isSandbox] = await rowsOf(settingGetSettings({ names: 'paypal_client_id,paypal_is_sandBox' }))
  settings = { clientId: clientId ?? '', environment: Number(isSandbox) === 1 ? 'sandbox' : 'live' }
}

/** Returns the payment data for PayPal, or null if this phone cannot pay with PayPal. */
export async function paypalOrder(orderId: string | null | undefined): Promise<PaymentOrder | null> {
  if (!(await providers()).includes('paypal')) return null
  if (!settings) await getSetting()
  return { provider: 'paypal', orderInfo: { ...settings, orderId, userAction: 'continue', currency: 'USD' } }
}
