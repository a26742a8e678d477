import { memberAddressFillPrompt } from '@/api/member/front/memberAddress'
import { router, type Page } from '@/platform/page'
import { modal } from '@/platform/ui'
import { dataOf, sayNothing } from '@/utils/request'

let asking = false

/** Has the member fill in the home address when the backend wants it; for each time that a main page is shown. */
export async function askForHome(page: Page) {
  const prompt = await dataOf(memberAddressFillPrompt()).catch(sayNothing)
  // By the time of the answer the member may have gone on, or come back to a question that is still open.
  if (!prompt || !page.isTop || asking) return
  const { forceFill, isAddressEmpty, needPopup } = prompt
  if (!isAddressEmpty || !needPopup) return
  asking = true
  const agreed = await modal({ title: '温馨提示', content: '请完善会员信息', showCancel: !forceFill })
  asking = false
  if (agreed) router.navigate('/user_middle/user/member_address')
}
