import { reactive } from 'vue'
import { signActivityDetail } from '@/api/promotion/front/sign'
import { usePage } from '@/platform/page'
import { memberStorage, storage } from '@/platform/storage'
import { isOk } from '@/utils/request'
import { token } from './useMemberCentre'

/** When the reminder was shown, in milliseconds. */
const SHOWN = memberStorage('signCookie')
const SIGNED = 2

/** Today's sign-in, and the poster that reminds of it once. */
export function useSignReminder() {
  const page = usePage()
  const state = reactive({ isSign: false, signOpenCookie: false, signNotice: '' })

  function remind(wanted: boolean) {
    const isDue = wanted && !(Number(storage.get(SHOWN)) < Date.now())
    if (!wanted) storage.remove(SHOWN)
    // The member may have gone on before the answer came.
    state.signOpenCookie = isDue && page.isTop
    if (state.signOpenCookie) storage.set(SHOWN, Date.now())
  }

  async function signOpenScreen() {
    const own = token()
    if (!own) return void (state.isSign = false)
    const answer = await signActivityDetail().catch(() => undefined)
    if (!isOk(answer) || own !== token()) return
    const { isSign, isRemind, notice } = answer!.data ?? {}
    state.signNotice = notice?.imgPath ?? ''
    state.isSign = Number(isSign) === SIGNED
    remind(Number(isRemind) === 1)
  }

  const lower = () => void (state.signOpenCookie = false)
  page.on('hide', lower)
  return { reminder: state, signOpenScreen, lower }
}
