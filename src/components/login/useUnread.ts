import { chatUnReadMsgNum } from '@/api/helpdesk/front/chat'
import { useStore } from '@/store'
import { useLoad } from '@/utils/load'
import { dataOf, ofSameMember, sayNothing } from '@/utils/request'

/** How many messages wait for the member; each `reload()` writes it where the pages' heads read it. */
export function useUnread() {
  const store = useStore()
  return useLoad(() => ofSameMember(dataOf(chatUnReadMsgNum(), 0)), {
    immediate: false,
    report: sayNothing,
    onLoad: (msgNum) => store.setUserCenterData({ ...store.userCenterData, msgNum }),
  })
}
