import type { Plugin } from 'vite'

/**
 * Stands in the start page itself, before any script of the app has come: what the home tab will ask for first is under
 * way beside its files. `http` takes each answer over once; whatever is missing it asks for as ever.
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
  // A home that the phone keeps is drawn at once, and asks for the rest itself.
  if (kept('PAGE_DATAS')) return
  // Two kinds of block only name the goods that they show.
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

/** Not while developing: there the app's own files come one by one. */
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
