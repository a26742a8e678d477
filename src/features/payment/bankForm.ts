import { appSettings } from '@/config/settings'
import { isFramed } from '@/platform/frame'
import { safeDecode, usePage } from '@/platform/page'

const POST_MS = 20
/** Shows only what the app has handed over; a link could bring a stranger's request to sign. */
const HOLDER = '/pages/index/webviewLcg'

function parsed(text: string) {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** The form's fields for the JSON text of a signed request, which may still be encoded; none for anything else. */
export function bankFields(options = '') {
  const { info, body, sign } = parsed(options) ?? parsed(safeDecode(options)) ?? {}
  if (![info, body, sign].every((value) => typeof value === 'string')) return undefined
  // On its way through addresses a "+" may have become a blank.
  const restored = (value: string) => safeDecode(value.replace(/\s/g, '+'))
  return { INFO: restored(info), BODY: restored(body), SIGN: restored(sign), CONTENTTYPE: 'json' }
}

/** Posts the signed request of the page's query `options` to the bank, whose page then takes this one's place. False when it cannot. */
export function usePostToBank() {
  const page = usePage()
  const fields = bankFields(page.query.options)
  const isHandedOver = isFramed && window.parent.location.pathname.endsWith(HOLDER)
  if (!fields || !appSettings.lcgUrl || !isHandedOver) return false
  page.timeout(() => {
    const form = Object.assign(document.createElement('form'), { method: 'POST', action: appSettings.lcgUrl })
    const add = (field: object) => form.append(Object.assign(document.createElement('input'), field))
    for (const [name, value] of Object.entries(fields)) add({ type: 'text', name, value })
    add({ type: 'submit', value: '提交' })
    form.hidden = true
    document.body.append(form)
    form.submit()
  }, POST_MS)
  return true
}
