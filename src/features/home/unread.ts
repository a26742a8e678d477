import { chatUnReadMsgNum } from '@/api/helpdesk/front/chat'
import { storage } from '@/platform/storage'
import { useStore } from '@/store'
import { isOk } from '@/utils/request'

const token = () => storage.get('USER_ACCESS_TOKEN')

/** Reads how many messages wait for the member; the page's head shows it. */
export async function refreshUnread() {
  const store = useStore()
  const own = token()
  const answer = await chatUnReadMsgNum().catch(() => undefined)
  if (isOk(answer) && own === token()) store.setUserCenterData({ ...store.userCenterData, msgNum: answer!.data })
}
