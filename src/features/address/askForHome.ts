import { memberAddressFillPrompt } from '@/api/member/front/memberAddress'
import { router, type Page } from '@/platform/page'
import { modal } from '@/platform/ui'
import { dataOf, sayNothing } from '@/utils/request'

let asking = false

/** Asks the member to add a home address if the backend says so. Main pages call this each time they are shown. */
export async function askForHome(page: Page) {
  const prompt = await dataOf(memberAddressFillPrompt()).catch(sayNothing)
  // Do not ask if the member has left the page meanwhile, or if an earlier dialog is still open.
  if (!prompt || !page.isTop || asking) return
  const { forceFill, isAddressEmpty, needPopup } = prompt
  if (!isAddressEmpty || !needPopup) return
  asking = true
  const agreed = await modal({ title: '温馨提示', content: '请完善会员信息', showCancel: !forceFill })
  asking = false
  if (agreed) router.navigate('/user_middle/user/member_address')
}
