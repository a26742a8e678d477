/** Page of the market's website. In a browser, it links to the app's web views. In a web view, it messages the app. */
export const marketPage = () =>
  Buffer.from(`<!doctype html><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<style>body { margin: 24px; font: 16px/1.6 sans-serif } a, button { display: block; width: 100%; margin-top: 12px; padding: 12px 0; font: inherit }</style>
<h1>古市年货墟</h1><p>腊月十八开墟，三百个摊位，从老街一直摆到江边。</p>
<div id="alone"><a id="plain">在应用里打开</a><a id="shared">在应用里打开并分享</a></div>
<div id="framed"><button id="program">打开古市小程序</button><button id="card">设置分享内容</button></div>
<script>
const byId = (id) => document.getElementById(id)
const url = encodeURIComponent(encodeURIComponent(location.href))
const enter = (to) => '/demo/enter?to=' + encodeURIComponent(to)
byId(parent === window ? 'framed' : 'alone').hidden = true
byId('plain').href = enter('/market/webview?title=古市年货墟&url=' + url)
byId('shared').href = enter('/market/webviewShare?url=' + url)
byId('program').onclick = () => parent.postMessage([{ action: 'launchMiniProgram', appId: 'wx-fair-7101' }], '*')
byId('card').onclick = () =>
  parent.postMessage([{ title: '古市年货墟', desc: '腊月十八开墟', imageUrl: location.origin + '/img/cover/red-paper-lantern-peach.svg' }], '*')
</script>`)
