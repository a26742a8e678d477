import { getCaptcha } from '@/api/captcha/common'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, Refusal, reportFailure, sayNothing, type Report } from '@/utils/request'

/** The picture captcha of a form that has the typed code as `imgCode`. */
export function usePictureCode(form: { imgCode: string }, tell: Report = reportFailure) {
  let verifyKey = ''
  // Once it is there only a tap or a refusal changes it: the typed code belongs to it.
  const picture = useLoad(() => dataOf(getCaptcha()), {
    report: sayNothing,
    onLoad: ({ key }) => (verifyKey = key),
  })

  /** A refusal has used up the picture. */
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
    /** Says so, and empties the field, when the typed code cannot be one. */
    isMalformed() {
      if (/^[a-z\d]+$/i.test(form.imgCode)) return false
      form.imgCode = ''
      toast('图形验证码格式不正确')
      return true
    },
  }
}
