/*
 * Supplies the rows of the account safety page and manages the blacklist kept in `stored`. A tap
 * on a row shows an explanation or, for real-name verification, opens its page if the feature is
 * enabled. The account and the blacklist are read again when the page is shown, and the computed
 * rows follow the account.
 */
import { computed, shallowRef } from 'vue'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useStore } from '@/store'
import { tell } from '../shared/client'
import { stored } from '../shared/stored'
import { useRealName } from './useRealName'

/**
 * An 11-digit number keeps its first three and last four digits. Fewer than seven characters,
 * including none, count as no number.
 */
const masked = (mobile: string) => (mobile.length < 7 ? '未绑定' : `${mobile.slice(0, 3)}****${mobile.slice(-4)}`)

export function useSafety() {
  const store = useStore()
  const { user, enabled, state } = useRealName({ onShow: true })
  const blacklist = shallowRef(stored.blacklist.get() ?? [])
  usePage().on('show', () => (blacklist.value = stored.blacklist.get() ?? []))

  // The phone number is the first non-empty one from the account, the separately stored number and
  // the store.
  const cells = computed(() => [
    {
      title: '登录手机号',
      line: '更换手机号需原手机验证 + 人脸核验',
      value: masked(String(user.value?.mobile || stored.mobile.get() || store.userCenterData.memberMobile || '')),
      run: () =>
        tell('更换手机号', '为保障账号安全，更换手机号需完成原手机验证与人脸核验，请联系客服或前往合作门店办理。'),
    },
    {
      title: '实名认证',
      line: '用于见面安全保障与资金托管',
      value: enabled.value ? state.value.title : '未启用',
      run: () => (enabled.value ? router.navigate('/ly/verify/index') : toast('实名认证功能暂未开放')),
    },
    {
      title: '登录密码',
      line: '定期更换密码可降低账号被盗风险',
      run: () => tell('修改密码', 'vu采用短信验证码登录，暂不支持密码登录。如账号异常请前往客服中心冻结账号。'),
    },
    {
      title: '登录设备管理',
      line: '查看最近登录设备并下线可疑设备',
      run: () =>
        tell('登录设备管理', '当前设备：本机（最近活跃）。如发现陌生设备登录，建议立即修改登录方式并联系客服。'),
    },
  ])

  // Removes by position, so an equal entry elsewhere stays. The position must refer to the current
  // list. Filtering creates a new array, which the `shallowRef` needs in order to notice the
  // change.
  function release(position: number) {
    blacklist.value = blacklist.value.filter((_, at) => at !== position)
    stored.blacklist.set(blacklist.value)
    toast('已移出黑名单')
  }

  /** Tells the user to contact support: the backend has no request that closes an account. */
  const explainAccountClosure = () =>
    tell('申请注销账号', '注销将清空资料、解绑实名并放弃未使用权益，且不可恢复。暂不支持在线注销，请联系官方客服办理。')

  return { cells, blacklist, release, explainAccountClosure }
}
