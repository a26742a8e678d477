import { chatUnReadMsgNum } from '@/api/helpdesk/front/chat'
import { useStore } from '@/store'
import { useLoad } from '@/utils/load'
import { dataOf, ofSameMember, sayNothing } from '@/utils/request'

/** Loads the number of unread messages. Each `reload()` writes it to `userCenterData`, where page headers read it. */
export function useUnread() {
  const store = useStore()
  return useLoad(() => ofSameMember(dataOf(chatUnReadMsgNum(), 0)), {
    immediate: false,
    report: sayNothing,
    onLoad: (msgNum) => store.setUserCenterData({ ...store.userCenterData, msgNum }),
  })
}
