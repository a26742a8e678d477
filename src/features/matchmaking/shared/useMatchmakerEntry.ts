import { isNotRegistered } from '@/api/matchmakingCall'
import { mmQualification } from '@/api/zozorazor/mm'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { dataOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { failsWith, OFFLINE } from './client'
import { stored } from './stored'

export const QUALIFICATION = '/ly/mm/qualification'
export const MM_HOME = '/ly/mm/home'
export const NO_RECORD = 200104
export const NOT_PASSED = '资质未通过，请补充材料后重新提交'
export const MUST_APPLY = '请先完成红娘资质认证'

export const hint = (text: string) => toast(text, { duration: 1600 })

/** Tells the member to open an account first. The qualification page opens afterwards, above `tab` if given. */
export function askForAccount(tab?: string) {
  stored.afterActivate.set(QUALIFICATION)
  if (tab) stored.afterActivateBack.set(tab)
  else stored.afterActivateBack.remove()
  hint('请先开通vu账号')
}

/** Opens the matchmaker's workbench from the member centre, or the page for what is still missing. */
export function useMatchmakerEntry() {
  const page = usePage()
  return useSubmit(
    async () => {
      const answer = await page.wait(mmQualification(), { after: 300 })
      if (!page.isTop) return
      if (isNotRegistered(answer)) {
        askForAccount('/pages/user/user')
        return router.navigate('/ly/inherit/confirm')
      }
      const status = (answer.code || answer.state) === NO_RECORD ? 0 : (await dataOf(answer, null))?.qualStatus
      if (status === 2) return router.navigate(MM_HOME)
      hint(status === 1 ? '资质审核中，通过后才能进入工作台' : status === 3 ? NOT_PASSED : MUST_APPLY)
      router.navigate(QUALIFICATION)
    },
    { report: failsWith(OFFLINE) },
  )
}
