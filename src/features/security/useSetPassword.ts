/*
 * Looks up what the page sets from the `source` query, then ties the member record, the code
 * sender and the form together. Sending a code and saving both go through hasMobile first, so
 * neither proceeds without a bound number. Saving then checks the input, sends the password and
 * leaves the page.
 */
import { computed, reactive } from 'vue'
import { commonsSendVerifyCode } from '@/api/msg/front/commons'
import { useWholeMember } from '@/features/account/memberRecord'
import { useSmsCode } from '@/features/login/useSmsCode'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useStore } from '@/store'
import { passes, passwordMessage } from '@/utils/checks'
import { accepted, reportFailure } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { offerBinding } from './bindMobile'
import { bySmsCode, usePasswordReport } from './passwords'

/** Sets a login or pay password with a code sent to the bound mobile number. */
export function useSetPassword() {
  const page = usePage()
  const store = useStore()
  const purpose = bySmsCode.get(page.query.source ?? '')
  page.setTitle(purpose?.title ?? '')
  const member = useWholeMember({ fresh: !!purpose })

  const mobile = computed(() => store.userCenterData.memberMobile ?? '')
  const form = reactive({ smsCode: '', password: '', confirmPwd: '', confirmState: '' })
  const { left, send } = useSmsCode(() => commonsSendVerifyCode({ verifyType: 2, verifyAddr: mobile.value }))

  /** Whether a mobile number is bound. If not even a fresh record has one, offers to bind it. */
  async function hasMobile() {
    // The number is tested again after the fetch, because a fresh record can fill the store. The
    // offer is not awaited, so the caller gets false at once.
    if (!mobile.value && (await member.record.getFresh().catch(reportFailure)) && !mobile.value) void offerBinding()
    return !!mobile.value
  }

  const confirmPwds = () => (form.confirmState = form.confirmPwd === form.password ? '' : '密码确认不一致')

  const confirm = useSubmit(
    async () => {
      // Copied before the first wait, so the password that passwordMessage checks is the one sent.
      const { smsCode, password, confirmPwd } = form
      if (!purpose || !(await hasMobile())) return
      if (!passes(!smsCode && '请填短信验证码', passwordMessage(password))) return
      if (confirmPwd) confirmPwds()
      else form.confirmState = '请输入确认密码'
      if (form.confirmState) return
      const saving = accepted(purpose.send({ memberMobile: mobile.value, verifyCode: smsCode }, password))
      // The second argument tells from a record whether the password is set; a purpose without
      // `holds` gives false.
      const answer = await member.save(saving, (record) => !!purpose.holds?.(record))
      toast(answer?.msg ?? `${purpose.title}成功`, { duration: 2000 })
      purpose.done?.()
      // The delay equals the toast's duration.
      return page.leave(undefined, 2000)
    },
    { report: usePasswordReport() },
  )

  const getSmsCode = async () => (await hasMobile()) && send()
  return { purpose, mobile, form, left, getSmsCode, confirmPwds, confirm }
}
