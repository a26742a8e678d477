/*
 * Puts the bank's bridge objects on `window` if the `bank-app` knob is set. The page first
 * registers a return address with `setCache`; `directpay` looks it up after a payment.
 */
import { ask, elsewhere, show } from './parts/screen'
import { callHook, knob, offer } from './parts/shell'

/** Simulates the bank's app: signs in the demonstration member, takes payments, then opens the return address. */
const NAME = '建行生活'
/**
 * Return addresses by seller code. They last until the page is reloaded.
 */
const registered = new Map<string, string>()

/**
 * The request is JSON text. `getUA` is answered through the global function named by
 * `answerMethod`.
 */
function requestNative(request: string, answerMethod: string) {
  const { action, params } = JSON.parse(request)
  if (action === 'setCache') registered.set(params.key, params.value)
  else if (action === 'getUA') Reflect.get(window, answerMethod)?.('Android CloudMercWebView')
  else void show(NAME, { call: action })
}

async function directpay(orderInfo: string) {
  const order = new URLSearchParams(orderInfo)
  const isPaid = await elsewhere(async () => {
    if ((await ask(NAME, `演示支付 ¥${order.get('total')}，不会扣款`, '支付')) !== '支付') return false
    return (await callHook('pay-notice', { orderInfo })).ok
  })
  // Without a payment, an accepted notice or a registered address, the page stays where it is.
  const address = registered.get(order.get('sellerCode') ?? '')
  if (isPaid && address) location.assign(address)
}

if (knob('bank-app')) {
  offer('bankApp', { ccbInfo: () => ({ ccbParamSJ: 'ccb-13800138000' }) })
  Object.assign(window, { CCBBridge: { requestNative }, mbspay: { directpay } })
}
