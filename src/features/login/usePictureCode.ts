import { getCaptcha } from '@/api/captcha/common'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, Refusal, reportFailure, sayNothing, type Report } from '@/utils/request'

/** Loads the picture code (图形验证码) of a form. The user types the code into `form.imgCode`. */
export function usePictureCode(form: { imgCode: string }, tell: Report = reportFailure) {
  let verifyKey = ''
  // Reloads only after a tap or a refusal, because the typed code belongs to this picture.
  const picture = useLoad(() => dataOf(getCaptcha()), {
    report: sayNothing,
    onLoad: ({ key }) => (verifyKey = key),
  })

  /** Reports a failure. After a refusal it also loads a new picture, because the old one may no longer be valid. */
  function report(failure: unknown) {
    if (failure instanceof Refusal) void picture.reload()
    tell(failure)
  }

  return {
    picture,
    pictureCode: () => ({ verifyCode: form.imgCode, verifyKey }),
    report,
    reportAndEmpty(failure: unknown) {
      if (failure instanceof Refusal) form.imgCode = ''
      report(failure)
    },
    /** Returns true if the typed code has invalid characters. Then it also tells the user and empties the field. */
    isMalformed() {
      if (/^[a-z\d]+$/i.test(form.imgCode)) return false
      form.imgCode = ''
      toast('图形验证码格式不正确')
      return true
    },
  }
}
