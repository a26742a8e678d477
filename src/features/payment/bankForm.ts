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

function post(fields: object, target = '') {
  const form = document.createElement('form')
  Object.assign(form, { method: 'POST', action: appSettings.lcgUrl, target, rel: 'noopener', hidden: true })
  const add = (field: object) => form.append(Object.assign(document.createElement('input'), field))
  for (const [name, value] of Object.entries(fields)) add({ type: 'text', name, value })
  add({ type: 'submit', value: '提交' })
  document.body.append(form)
  form.submit()
}

/**
 * Posts what a posting page was given from a tab of its own: browsers keep the bank's cookies from a frame, and a bank may
 * refuse to be shown in one. Nothing where a native shell shows the frame, or there is nothing to post.
 */
export function postInTab(postingPage = '') {
  const fields = bankFields(/[?&]options=([^&#]*)/.exec(postingPage)?.[1])
  return fields && appSettings.lcgUrl && !window.appShell ? () => post(fields, '_blank') : undefined
}

/** Posts the signed request of the page's query `options` to the bank, whose page then takes this one's place. False when it cannot. */
export function usePostToBank() {
  const page = usePage()
  const fields = bankFields(page.query.options)
  const isHandedOver = isFramed && window.parent.location.pathname.endsWith(HOLDER)
  if (!fields || !appSettings.lcgUrl || !isHandedOver) return false
  page.timeout(() => post(fields), POST_MS)
  return true
}
