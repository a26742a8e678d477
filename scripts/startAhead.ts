import type { Plugin } from 'vite'

/**
 * Runs in the start page before the app's scripts have loaded. Sends the home tab's first requests early.
 * `src/platform/http.ts` uses each response once and sends the requests that are missing here.
 */
function askAhead(api: string, language: string, base: string) {
  const kept = (key: string) => localStorage.getItem(key)
  const shell = window.appShell || {}
  const isHome = [base, base + 'pages/index/index'].includes(location.pathname) && !location.search
  const isKnown = kept('osAgree') && kept('appGuide') && kept('isMemberType') !== '"storeMember"'
  const hasHost = kept('PAGE_SOURCE') || kept('OPEN_WX_ID')
  if (!isHome || !isKnown || hasHost || shell.network || shell.storage || window !== top) return

  const root = (shell.settings as { apiUrl?: string } | undefined)?.apiUrl || api || location.origin + base
  const token = JSON.parse(kept('USER_ACCESS_TOKEN') || 'null')
  const headers = {
    'Content-Type': 'application/x-www-form-urlencoded',
    Language: language,
    ...(token && { Authorization: `Bearer ${token}` }),
  }
  const answers: Window['askedAhead'] = (window.askedAhead = {})
  const ask = (path: string) =>
    (answers[root + path] = fetch(root + path, { headers })
      .then(async (answer) => ({ status: answer.status, text: await answer.text() }))
      .catch(() => undefined))

  const agent = navigator.userAgent
  const isIos = /iPhone|iPad|iPod/.test(agent) || (/Macintosh/.test(agent) && navigator.maxTouchPoints > 1)
  const decoration = ask(`v3/system/front/deco/index?os=${isIos ? 'ios' : 'android'}`)
  void ask('v3/goods/front/goods/category/topCategory')
  // With a cached home tab, the app draws that first and sends the other requests itself.
  if (kept('PAGE_DATAS')) return
  // The blocks for seckills and group buying come without their products, so request those separately.
  window.readyAhead = decoration.then((answer) => {
    const items = answer ? JSON.parse(JSON.parse(answer.text).data.data) : []
    for (const { type, url_type, sele_style, info } of items) {
      if (type !== 'tupianzuhe' || Number(sele_style) !== 9) continue
      if (url_type === 'seckill' && info.seckillId)
        void ask(`v3/promotion/front/seckill/getIndexSeckillInfo?seckillId=${info.seckillId}`)
      if (url_type === 'spell_group') void ask('v3/promotion/front/spell/list')
    }
    return Promise.all(Object.values(answers))
  })
  window.readyAhead.catch(() => {})
}

/** Adds `askAhead` to the start page of a build. `npm run dev` does not need it. */
export const startAhead = (): Plugin => {
  let values: (string | undefined)[] = []
  return {
    name: 'start-ahead',
    apply: 'build',
    configResolved: ({ env, base }) => void (values = [env.VITE_API_URL || '', env.VITE_LANGUAGE || 'zh', base]),
    transformIndexHtml: () => [
      {
        tag: 'script',
        children: `(${askAhead})(${values.map((one) => JSON.stringify(one))})`,
        injectTo: 'head-prepend',
      },
    ],
  }
}
