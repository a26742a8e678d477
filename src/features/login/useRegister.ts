/*
 * Runs the registration form: the SMS code, the sign-up and the shortcut through WeChat.
 * `getSmsCode` checks the fields and opens the puzzle; the request itself goes out when `send` is
 * called with the fields of the solved puzzle. `toRegist` then sends the form together with the
 * guest cart and hands the running request to `completeLogin`. The picture code belongs to both
 * requests, so their failures are reported through `usePictureCode`, which loads a new picture
 * after a refusal.
 */
import { computed, reactive, ref } from 'vue'
import { register } from '@/api/frontLogin/oauth'
import { commonsGetCaptchaSend } from '@/api/msg/front/commons'
import { mobileMessage, passes } from '@/utils/checks'
import { completeLogin } from './completeLogin'
import { doubtGuestCart, guestCartInfo } from './guestCart'
import { readInvitation, readScene } from './invitation'
import { useLoginPage } from './useLoginPage'
import { usePictureCode } from './usePictureCode'
import { useSmsCode } from './useSmsCode'
import { wechatLogin } from './wechat'
import { device } from '@/platform/device'
import { router } from '@/platform/page'
import { toast } from '@/platform/ui'
import { dataOf, Refusal } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

interface Views {
  /** Opens the puzzle that the user must solve to get an SMS code. */
  askPuzzle: () => void
  showAgreement: () => void
}

export function useRegister({ askPuzzle, showAgreement }: Views) {
  const page = useLoginPage()
  const { query } = page
  const invitation = query.scene ? readScene(query.scene) : readInvitation(query)
  const { isTuiShou, u } = invitation
  const form = reactive({ mobile: '', imgCode: '', smsCode: '' })
  const { picture, pictureCode, isMalformed, report, reportAndEmpty } = usePictureCode(form)
  const check_agreement = ref(false)

  // The form's fields are spread after `solved`, so they win over puzzle fields of the same name.
  const { left, send } = useSmsCode(
    (solved: Record<string, unknown>) =>
      commonsGetCaptchaSend({ grant_type: 'drag', ...solved, verifyType: 2, mobile: form.mobile, ...pictureCode() }),
    { quiet: true, report: reportAndEmpty },
  )

  function getSmsCode() {
    if (!passes(mobileMessage(form.mobile))) return
    if (!form.imgCode) return toast('请输入图形验证码!')
    if (!check_agreement.value) return toast('请同意用户隐私政策!')
    askPuzzle()
  }

  function missesAgreement() {
    if (check_agreement.value) return false
    toast('请同意用户注册协议及隐私政策!')
    showAgreement()
    return true
  }

  async function signUp(registration: Parameters<typeof register>[0]) {
    const record = await dataOf(register(registration), null)
    // Call this only after a success: another attempt must send the guest cart again. Missing goods are added later.
    doubtGuestCart()
    // The account exists but there is no token to sign in with. Throwing makes `completeLogin`
    // receive a rejected promise instead of a record, and the text tells the user to log in.
    if (!record?.access_token) throw new Refusal(undefined, '注册成功，请登录')
    return record
  }

  const toRegist = useSubmit(
    async () => {
      const { mobile, smsCode, imgCode } = form
      // The same three fields decide `ready`, so an incomplete form needs no message here.
      if (!mobile || !smsCode || !imgCode) return
      if (mobile.length < 11) return toast('请填写格式正确的手机号')
      // The agreement is checked first. `isMalformed` empties the picture code, and it does not
      // run while the agreement is missing.
      if (missesAgreement() || isMalformed()) return
      const coming = signUp({
        phone: mobile,
        code: smsCode,
        ...pictureCode(),
        source: device.platform === 'android' ? 3 : 4,
        spreaderKey: u || undefined,
        cartInfo: guestCartInfo(),
      })
      // Set only for an invitation with `isTuiShou`, which ends on its own user page.
      const leave = isTuiShou ? () => void router.relaunch('/extra/tshou/user/user') : undefined
      return completeLogin(page, coming, { isTuiShou, report: 'registration', leave })
    },
    { report },
  )

  function quickLogin() {
    // WeChat login needs neither mobile number nor codes, so the agreement is the sole condition.
    if (missesAgreement()) return
    void wechatLogin({ page, invitation, report: 'registration', returnTo: '/pages/user/user' })
  }

  const toSignIn = () => router.redirect({ path: '/user_middle/public/loginMobile', query: { isTuiShou, u: u || 0 } })
  const ready = computed(() => !!form.mobile && !!form.imgCode && !!form.smsCode)

  return { form, picture, check_agreement, left, ready, send, getSmsCode, toRegist, quickLogin, toSignIn }
}
