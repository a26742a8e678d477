/*
 * Builds the HTML of two small sites that the app can open. `pageOf` puts a title and a body into
 * the common frame and returns bytes, and both pages go through it. The lesson page also turns
 * each entry of `MESSAGES` into a button that posts it to the parent window.
 */
import { appLink } from '../../codes'
import type { Call } from '../../core'

export const webPageLink = (call: Pick<Call, 'headers'>, query = '') => appLink(call, `demo/web-page${query}`)

/**
 * Besides arrays with a `code` or `toUrl`, the list holds an empty array and a plain object, so a
 * receiver can't count on a first element.
 */
const MESSAGES: [text: string, message: unknown][] = [
  ['去我的订单', [{ code: 0, toUrl: '/expackage/order/list' }]],
  ['办完了，回首页', [{ code: 200 }]],
  ['去一个不存在的页面', [{ code: 200, toUrl: '/nowhere' }]],
  ['没有 code 的消息', [{ toUrl: '/expackage/order/list' }]],
  ['空的消息列表', []],
  ['网站自己的消息', { type: 'resize', height: 800 }],
]

const LESSONS = [
  ['冬季果树修剪', '落叶后到发芽前动剪。先去病枝、枯枝和交叉枝，再短截旺枝；大剪口当天涂上愈合剂。'],
  ['开春怎么施肥', '解冻后沿树冠外沿开沟，腐熟农家肥打底，配少量复合肥，施后浇一次透水。'],
]

const pageOf = (title: string, body: string) =>
  Buffer.from(`<!doctype html>
<html lang="zh"><meta charset="utf-8"><meta name="viewport" content="width=device-width"><title>${title}</title>
<style>
  body { margin: 20px; font: 15px/1.7 sans-serif; color: #2d2d2d }
  h1 { font-size: 21px } h2 { margin-top: 32px; font-size: 14px; color: #6f6f6f } a { color: #0b7d46 }
  button { display: block; width: 100%; height: 44px; margin-top: 10px; border: 0; border-radius: 8px; font: inherit; background: #e8f7ee }
</style>
${body}</html>`)

/** Page of another site, with a link, and a button for each message that such a page may send to the app. */
export function webPage(second: boolean) {
  // `Number(false)` is 0 and `Number(true)` is 1, so the flag works as the index.
  const [title, text] = LESSONS[Number(second)]
  // The JSON brings its own double quotes, so the attribute uses single ones; an apostrophe in a
  // message would end it early.
  const buttons = MESSAGES.map(
    ([label, message]) => `<button onclick='parent.postMessage(${JSON.stringify(message)}, "*")'>${label}</button>`,
  )
  return pageOf(
    '农技站',
    `<h1>${title}</h1><p>${text}</p>
<a href="/demo/web-page${second ? '' : '?lesson=2'}">${second ? '上一课' : '下一课'}</a>
<h2>向 App 发消息</h2>${buttons.join('')}`,
  )
}

/** Site about the member's plot of land (我的基地). */
export const memberBase = () =>
  pageOf(
    '我的基地',
    `<h1>溪头村共享菜地</h1><p>您认养了3号地，半分。村里的老把式替您照看，熟了就寄到家。</p>
<h2>地里的菜</h2><p>高山小白菜：长势好，下周可收<br>白萝卜：正在膨大，再等二十天<br>大蒜：刚出苗</p>`,
  )
