import { reactive } from 'vue'
import { signActivityDetail } from '@/api/promotion/front/sign'
import { usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { useLoad } from '@/utils/load'
import { dataOf, ofSameMember, sayNothing } from '@/utils/request'
import { token } from './useMemberCentre'

/** Storage key for the time at which the reminder was shown. */
const SHOWN = memberStorage('signCookie')
const SIGNED = 2

/** Loads today's sign-in (签到) and shows the reminder poster once. */
export function useSignReminder() {
  const page = usePage()
  const state = reactive({ isSign: false, signOpenCookie: false, signNotice: '' })

  function remind(wanted: boolean) {
    const isDue = wanted && !(Number(storage.get(SHOWN)) < Date.now())
    if (!wanted) storage.remove(SHOWN)
    // The member may have left the page before the response came.
    state.signOpenCookie = isDue && page.isTop
    if (state.signOpenCookie) storage.set(SHOWN, Date.now())
  }

  const activity = useLoad(() => ofSameMember(dataOf(signActivityDetail(), null)), {
    immediate: false,
    report: sayNothing,
    onLoad(today) {
      state.signNotice = today?.notice?.imgPath ?? ''
      state.isSign = Number(today?.isSign) === SIGNED
      remind(Number(today?.isRemind) === 1)
    },
  })

  function signOpenScreen() {
    if (token()) void activity.reload()
    else state.isSign = false
  }

  const lower = () => void (state.signOpenCookie = false)
  page.on('hide', lower)
  return { reminder: state, signOpenScreen, lower }
}
