import { createHmac, randomBytes } from 'node:crypto'
import { escaped, Refusal, timeText, type Call } from '../../core'
import type { BankRequest } from './records'

export const RECEIPT = '200003'
export const TRADE_PASSWORD = '200006'

const key = randomBytes(32)
const signatureOf = (info: string, body: string) => createHmac('sha256', key).update(`${info}.${body}`).digest('base64')
const packed = (part: object) => Buffer.from(JSON.stringify(part)).toString('base64')

/** Signs a request. The app posts it to `/demo/bank`, which announces 'bank-confirmed' once the user agrees. */
export function signForBank(request: BankRequest) {
  const [info, body] = [packed({ time: timeText() }), packed(request)]
  return { info, body, sign: signatureOf(info, body) }
}

// Each page of the bank replaces the one before in the history, so that one "back" leaves them all.
const page = (title: string, links: Record<string, string> = {}) =>
  Buffer.from(`<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<script>onclick = (event) => { event.preventDefault(); if (event.target.href) location.replace(event.target.href) }</script>
<style>body{font:16px sans-serif;text-align:center;padding:48px 24px}h1{font-size:20px;margin-bottom:40px}a{display:block;margin:16px;padding:14px;border-radius:8px;background:#0b4ea2;color:#fff;text-decoration:none}a+a{background:#eee;color:#333}</style>
<p>银行存管（演示）</p><h1>${escaped(title)}</h1>${Object.entries(links)
    .map(([text, address]) => `<a href="${escaped(address)}">${text}</a>`)
    .join('')}`)

/** Shows the pages of the bank's custody (存管): checks the signature, asks the user, and links back to the app. */
export function bankPage({ world, data }: Call) {
  const { INFO = '', BODY = '', SIGN, result } = data
  if (SIGN !== signatureOf(INFO, BODY)) return page('验签失败，请返回重试')
  const request: BankRequest = JSON.parse(Buffer.from(BODY, 'base64').toString())
  const answer = (result: string) => `?${new URLSearchParams({ INFO, BODY, SIGN, result })}`
  if (!result) return page(request.title, { 确认: answer('confirmed'), 取消: answer('cancelled') })

  const to = /^https?:/.test(request.pageRetUrl) ? request.pageRetUrl : '/'
  const back = (outcome: string) => ({
    返回商家: `${to}${to.includes('?') ? '&' : '?'}INFO=demo&BODY=${outcome}&SIGN=demo`,
  })
  if (result !== 'confirmed') return page('已取消', back('cancelled'))
  try {
    world.announce('bank-confirmed', request)
    return page('办理成功', back('confirmed'))
  } catch (failure) {
    if (!(failure instanceof Refusal)) throw failure
    return page(failure.msg, back('refused'))
  }
}
