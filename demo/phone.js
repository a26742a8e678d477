/*
 * Plays the phone around the app: a payment app that asks, and tells the demonstration backend when something was paid,
 * and WeChat, which lends its identity for a login.
 * It stands in the page's head and is served with the demonstration only.
 */
;(() => {
  const names = { wxpay: '微信支付', alipay: '支付宝', paypal: 'PayPal' }
  const style = `
    .demo-pay { position: fixed; inset: 0; z-index: 9000; display: flex; align-items: flex-end; justify-content: center; background: rgb(0 0 0 / 50%); font-size: 16px }
    .demo-pay div { width: 100%; max-width: 7.5rem; padding: 24px 20px calc(20px + env(safe-area-inset-bottom)); border-radius: 16px 16px 0 0; text-align: center; background: #fff }
    .demo-pay p { margin: 6px 0 20px; font-size: 13px; color: #999 }
    .demo-pay button { display: block; width: 100%; height: 46px; margin-top: 10px; border-radius: 23px; background: #f4f4f4 }
    .demo-pay button:first-of-type { color: #fff; background: #07c160 }`

  let close

  /** Resolves to the text of the chosen button: `yes`, "拒绝" or "关闭". */
  function ask(name, note, yes) {
    return new Promise((resolve) => {
      const sheet = document.createElement('section')
      sheet.className = 'demo-pay'
      sheet.innerHTML = `<style>${style}</style><div role="dialog"><b>${name}</b><p>${note}</p>
        <button>${yes}</button><button>拒绝</button><button>关闭</button></div>`
      const answer = (text) => {
        close = undefined
        sheet.remove()
        resolve(text)
      }
      sheet.querySelectorAll('button').forEach((button) => (button.onclick = () => answer(button.textContent)))
      close = () => answer('关闭')
      document.body.append(sheet)
    })
  }

  /** Another app covers this one, which hears it as on a phone. */
  async function elsewhere(run) {
    const tell = (state) => {
      Object.defineProperty(document, 'visibilityState', { value: state, configurable: true })
      document.dispatchEvent(new Event('visibilitychange'))
    }
    tell('hidden')
    try {
      return await run()
    } finally {
      delete document.visibilityState
      document.dispatchEvent(new Event('visibilitychange'))
    }
  }

  const notify = (orderInfo) =>
    fetch('/demo/pay-notice', {
      method: 'POST',
      headers: { 'content-type': 'application/json' },
      body: JSON.stringify({ orderInfo, result: 'success' }),
    })

  async function pay({ provider, orderInfo }) {
    const choice = await elsewhere(async () => {
      const answer = await ask(names[provider] ?? provider, '演示支付，不会扣款', '支付')
      if (answer === '支付') await notify(orderInfo)
      return answer
    })
    if (choice === '关闭') throw Object.assign(new Error('cancel'), { name: 'Cancelled' })
    if (choice === '拒绝') throw { msg: '支付失败' }
  }

  // The platform's mini program pays by itself, for the member whose login the address brings, and reports back.
  let launchText = ''
  async function launchMiniProgram({ path }) {
    const query = new URLSearchParams(path.split('?')[1])
    void elsewhere(async () => {
      const isPayOk = (await ask('微信小程序', '演示支付，不会扣款', '支付')) === '支付'
      if (isPayOk) await payInMiniProgram(query)
      launchText = JSON.stringify({ isToPay: 1, isPayOk, mobileType: query.get('mobileType') })
    })
  }

  async function payInMiniProgram(query) {
    const service = query.get('isJiFen') === '1' ? 'integral/front/integral' : 'business/front'
    const giftId = query.get('giftId')
    const fields = {
      payType: 'MINIAPP',
      payMethod: 'wx',
      paySn: query.get('paySn'),
      payChannelType: 1,
      ...(giftId && { giftId }),
    }
    const answer = await fetch(`/v3/${service}/orderPay/${giftId ? 'payExpressFee' : 'doPay'}`, {
      method: 'POST',
      headers: { authorization: `Bearer ${query.get('access_token')}` },
      body: new URLSearchParams(fields),
    })
    await notify((await answer.json()).data.payData)
  }

  async function wechatIdentity() {
    if ((await ask('微信', '演示登录，使用演示的微信身份', '允许')) !== '允许') throw new Error('login:fail')
    return { openid: 'demo-openid', unionid: 'demo-unionid', userInfo: { nickName: '微信用户' } }
  }

  // The phone's back key closes the other app, not a page of the app behind it.
  addEventListener('popstate', (event) => {
    if (!close) return
    event.stopImmediatePropagation()
    close()
    history.forward()
  })

  window.appShell = {
    payment: { pay, providers: async () => Object.keys(names) },
    miniProgram: { launchMiniProgram },
    launchArguments: { read: () => launchText, clear: () => (launchText = '') },
    login: { wechatIdentity },
  }
})()
