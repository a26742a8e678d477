import { elsewhere, show } from './parts/screen'
import { knob, offer } from './parts/shell'

type Handed = Partial<Record<'scene' | 'title' | 'summary' | 'href' | 'imageUrl', string>>

/** Simulates WeChat's share page: shows what it received, and lets the user send it or cancel. */
async function share({ scene, title, summary, href, imageUrl }: Handed) {
  const to = scene === 'WXSceneSession' ? '微信好友' : '微信朋友圈'
  const choice = await elsewhere(() => show('微信分享', { to, title, summary, href, imageUrl }, ['发送']))
  if (choice !== '发送') throw Object.assign(new Error('cancel'), { name: 'Cancelled' })
}

if (!knob('share')) offer('share', { share })
