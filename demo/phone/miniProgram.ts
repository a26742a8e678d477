import { ask, elsewhere, show } from './parts/screen'
import { callHook, offer } from './parts/shell'

let launchText = ''

/** The platform's mini program pays by itself, for the member whose login the address brings, and reports back. */
async function launchMiniProgram({ id, path = '' }: { id: string; path?: string }) {
  const query = new URLSearchParams(path.split('?')[1])
  if (!query.has('paySn') && !query.has('giftId')) return void elsewhere(() => show('微信小程序', { id, path }))
  void elsewhere(async () => {
    const isPayOk = (await ask('微信小程序', '演示支付，不会扣款', '支付')) === '支付'
    if (isPayOk) await pay(query)
    launchText = JSON.stringify({ isToPay: 1, isPayOk, mobileType: query.get('mobileType') })
  })
}

async function pay(query: URLSearchParams) {
  const service = query.get('isJiFen') === '1' ? 'integral/front/integral' : 'business/front'
  const giftId = query.get('giftId')
  const fields = { payType: 'MINIAPP', payMethod: 'wx', paySn: query.get('paySn') ?? '', payChannelType: '1' }
  const answer = await fetch(`/v3/${service}/orderPay/${giftId ? 'payExpressFee' : 'doPay'}`, {
    method: 'POST',
    headers: { authorization: `Bearer ${query.get('access_token')}` },
    body: new URLSearchParams(giftId ? { ...fields, giftId } : fields),
  })
  await callHook('pay-notice', { orderInfo: (await answer.json()).data.payData })
}

offer('miniProgram', { launchMiniProgram })
offer('launchArguments', { read: () => launchText, clear: () => (launchText = '') })
