/*
 * Keeps the state of a vendor sign-up page and makes its two requests, one for the text message
 * code and one for the registration. Both read the same reactive form, and the picture code's
 * helpers also work on that form and take the failures of both requests. On submitting, the checks
 * run one after another and the first fault ends the attempt, so the registration is sent only
 * when all of them pass.
 */
import { computed, reactive, ref } from 'vue'
import { sellerSmsCode } from '@/api/msg/seller/commons'
import { vendorRegister } from '@/api/seller/seller/vendor'
import { usePictureCode } from '@/features/login/usePictureCode'
import { useSmsCode } from '@/features/login/useSmsCode'
import { openSettlement } from '@/features/seller/shared/side'
import { device } from '@/platform/device'
import { toast } from '@/platform/ui'
import { mobileMessage, passes } from '@/utils/checks'
import { isOk, reportRefusal } from '@/utils/request'
import { ryxStatEvent } from '@/utils/stat'
import { useSubmit } from '@/utils/submit'
import { isVendorName } from './rules'
import { keepLogin } from './signIn'

export function useVendorRegister(showAgreement: () => void) {
  // The page has a field for `email`, but it is not sent: the backend does not take it.
  const form = reactive({
    vendorName: '',
    mobile: '',
    imgCode: '',
    smsCode: '',
    email: '',
    vendorPassword: '',
    confirmPassword: '',
  })
  const check_agreement = ref(false)
  const { picture, pictureCode, isMalformed, report, reportAndEmpty } = usePictureCode(form, reportRefusal)

  const { left, send } = useSmsCode(
    () => sellerSmsCode({ verifyType: 2, mobile: form.mobile, ...pictureCode(), type: 'register' }),
    { quiet: true, report: reportAndEmpty },
  )
  // The picture code goes out with this request, so it has to be filled in before send() runs.
  const getSmsCode = () => passes(mobileMessage(form.mobile), !form.imgCode && '请输入图形验证码!') && send()

  // Leaves out the picture code, which `ready` adds on top. toRegist tests only this part.
  const filled = computed(
    () => !!(form.vendorName && form.mobile && form.smsCode && form.vendorPassword && form.confirmPassword),
  )

  const toRegist = useSubmit(
    async () => {
      const { vendorName, mobile, smsCode, vendorPassword, confirmPassword } = form
      if (!filled.value) return
      if (!isVendorName(vendorName)) return toast('商户账号格式不对')
      if (mobileMessage(mobile)) return toast('请填写格式正确的手机号')
      if (!check_agreement.value) {
        showAgreement()
        return toast('请同意用户注册协议及隐私政策!')
      }
      if (isMalformed()) return
      if (vendorPassword !== confirmPassword) return toast('密码和确认密码不一致')
      // Any platform other than 'android' is sent as 4.
      const source = device.platform === 'android' ? 3 : 4
      const account = { vendorName, vendorMobile: mobile, vendorPassword, confirmPassword }
      // If this rejects, the handler ends here: the settlement call and the event below do not
      // run, and 'leaving' is not returned.
      const answer = await keepLogin(vendorRegister({ ...account, smsCode, ...pictureCode(), source }))
      openSettlement(false)
      if (isOk(answer)) ryxStatEvent({ behaviorType: 'reg' })
      return 'leaving'
    },
    { report },
  )

  const ready = computed(() => filled.value && !!form.imgCode)
  return { form, picture, check_agreement, left, ready, getSmsCode, toRegist }
}
