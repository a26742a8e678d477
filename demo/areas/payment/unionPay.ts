import type { Call } from '../../core'
import { payNotice } from './payment'

/** Page that simulates the UnionPay cashier: it reports the result and links back to the app. */
export function unionPayPage({ world, data }: Call) {
  const back = /^https?:/.test(data.back) ? data.back : '/expackage/order/list'
  if (data.result) payNotice(world, data.tradeNo, data.result === 'paid')
  const home = `${back}${back.includes('?') ? '&' : '?'}INFO=demo&BODY=${data.result}&SIGN=demo`
  const link = (text: string, result: string) =>
    `<a href="?${new URLSearchParams({ tradeNo: data.tradeNo, back, result })}">${text}</a>`
  const body = data.result
    ? `<h1>${data.result === 'paid' ? '支付成功' : '支付已取消'}</h1><a href="${home.replace(/"/g, '%22')}">返回商家</a>`
    : `<h1>银联支付 ¥${Number(data.total).toFixed(2)}</h1>${link('确认支付', 'paid')}${link('取消', 'refused')}`
  // The links replace the page, so that the phone's back key leaves the bank at once.
  return Buffer.from(`<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<script>onclick = (event) => { event.preventDefault(); if (event.target.href) location.replace(event.target.href) }</script>
<style>body{font:16px sans-serif;text-align:center;padding:48px 24px}a{display:block;margin:16px;padding:14px;border-radius:8px;background:#c8102e;color:#fff;text-decoration:none}</style>${body}`)
}
