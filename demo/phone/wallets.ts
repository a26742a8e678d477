/*
 * Offers three payment providers whose payment is a question on a sheet.
 */
import { ask, elsewhere } from './parts/screen'
import { callHook, offer } from './parts/shell'

const names: Record<string, string> = { wxpay: '微信支付', alipay: '支付宝', paypal: 'PayPal' }

/** Simulates a payment app: asks the user, and reports a payment to the backend. */
async function pay({ provider, orderInfo }: { provider: string; orderInfo: unknown }) {
  const choice = await elsewhere(async () => {
    const answer = await ask(names[provider] ?? provider, '演示支付，不会扣款', '支付')
    // Awaited inside `elsewhere`, so the notice is answered before the page counts as visible
    // again.
    if (answer === '支付') await callHook('pay-notice', { orderInfo })
    return answer
  })
  if (choice === '关闭') throw Object.assign(new Error('cancel'), { name: 'Cancelled' })
  // Unlike closing the sheet, a refusal counts as a failed payment.
  if (choice === '拒绝') throw { msg: '支付失败' }
}

offer('payment', { pay, providers: async () => Object.keys(names) })
