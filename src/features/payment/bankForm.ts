import { appSettings } from '@/config/settings'
import { isFramed } from '@/platform/frame'
import { safeDecode, usePage } from '@/platform/page'

const POST_MS = 20
/** The only page whose frame may post the bank's form, because no link can decide what that page shows. */
const HOLDER = '/pages/index/webviewLcg'

function parsed(text: string) {
  try {
    return JSON.parse(text)
  } catch {
    return undefined
  }
}

/** Returns the form fields of a signed request. `options` is its JSON text, which may be encoded. */
export function bankFields(options = '') {
  const { info, body, sign } = parsed(options) ?? parsed(safeDecode(options)) ?? {}
  if (![info, body, sign].every((value) => typeof value === 'string')) return undefined
  // A "+" may have become a space in an address.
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
 * Returns a function that opens a new tab and posts a signed request there, because some banks do not work in a frame.
 * The address `postingPage` contains the request. Returns undefined if it does not, and in the native app.
 */
export function postInTab(postingPage = '') {
  const fields = bankFields(/[?&]options=([^&#]*)/.exec(postingPage)?.[1])
  return fields && appSettings.lcgUrl && !window.appShell ? () => post(fields, '_blank') : undefined
}

/** Posts the signed request in the query to the bank, whose page then replaces this one. Returns false if it cannot. */
export function usePostToBank() {
  const page = usePage()
  const fields = bankFields(page.query.options)
  const isHandedOver = isFramed && window.parent.location.pathname.endsWith(HOLDER)
  if (!fields || !appSettings.lcgUrl || !isHandedOver) return false
  page.timeout(() => post(fields), POST_MS)
  return true
}
