import { ask } from './parts/screen'
import { offer } from './parts/shell'

/** Simulates WeChat's login: asks the user, then returns the demonstration identity. */
async function wechatIdentity() {
  if ((await ask('微信', '演示登录，使用演示的微信身份', '允许')) !== '允许')
    throw Object.assign(new Error('login:fail'), { name: 'Cancelled' })
  return { openid: 'demo-openid', unionid: 'demo-unionid', userInfo: { nickName: '微信用户' } }
}

offer('login', { wechatIdentity })
