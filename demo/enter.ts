import { memberByMobile, signIn } from './areas/login/signIn'
import { refuse, type Call } from './core'

/** Signs a member in (`mobile`, else the demonstration member) and opens the app at `to`, consent and guide done. */
export function enter(call: Call) {
  const member = memberByMobile(call.world, call.data.mobile ?? '13800138000') ?? refuse(255, '没有这个会员')
  const login = signIn(call, member)
  const kept = {
    osAgree: 1,
    appGuide: true,
    USER_ACCESS_TOKEN: login.access_token,
    USER_REFRESH_TOKEN: login.refresh_token,
    USER_INFO: login,
    userInfo: login,
  }
  const json = (value: unknown) => JSON.stringify(value).replace(/</g, '\\u003c')
  return Buffer.from(`<!doctype html><meta charset="utf-8"><script>
for (const [key, value] of Object.entries(${json(kept)})) localStorage.setItem(key, JSON.stringify(value))
location.replace(${json(String(call.data.to ?? '/'))})
</script>`)
}
