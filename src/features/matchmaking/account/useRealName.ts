/*
 * Works out the member's real-name state and runs the form that verifies it. The state combines
 * the backend's progress record with the account in `stored`, and "verified" from the backend
 * takes precedence. The form uses the same two sources: after sending, it determines the outcome
 * with the help of the progress record, writes the verified status to the stored account and
 * leaves the page.
 */
import { computed, reactive, ref, shallowRef } from 'vue'
import { profileProgress, realnameVerify } from '@/api/zozorazor/ly'
import type { LyProgress } from '@/api/zozorazor/records'
import type { Tone } from '@/components/controls/types'
import { checkFace } from '@/platform/face'
import { router, usePage } from '@/platform/page'
import { Cancelled } from '@/platform/shell'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, ofSameMember, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { failsWith } from '../shared/client'
import { outcomeOf } from '../shared/steps'
import { stored } from '../shared/stored'
import { isLongIdNumber } from '../shared/texts'

/**
 * The status code in the stored account, and also the position of the verified entry in `STATES`.
 */
const VERIFIED = 2
const PROGRESS = '/ly/inherit/todo'
/**
 * The position is the status code, so the order must not change: code 0 is "未认证" and code 3 is
 * "认证失败".
 */
const STATES: { title: string; text: string; tone: Tone }[] = [
  { title: '未认证', text: '完成实名后可进入优选池并获得红娘服务资格', tone: 'grey' },
  { title: '审核中', text: '资料已提交，人工复核通常在 2 小时内完成', tone: 'orange' },
  { title: '已认证', text: '实名信息已通过核验，可正常参与撮合服务', tone: 'green' },
  { title: '认证失败', text: '核验未通过，请检查姓名与身份证号是否一致', tone: 'red' },
]

/**
 * Shown while there is no progress record and the stored account gives no status other than 0.
 */
const UNKNOWN: (typeof STATES)[number] = { title: '--', text: '', tone: 'grey' }

/** Loads the real-name status (实名认证): "verified" if the account stored on the phone or the backend says so. */
export function useRealName({ onShow = false } = {}) {
  const user = shallowRef(stored.user.get())
  // A new account has no progress record yet.
  const progress = useLoad((): Promise<LyProgress> => dataOf(profileProgress(), {}), { onShow, report: sayNothing })
  // Another page may have changed the stored account while this one was hidden.
  if (onShow) usePage().on('show', () => (user.value = stored.user.get()))
  // The two sources use different codes: 1 in the progress record means verified and becomes 2
  // here. With any other value there, the stored status counts, so a stored 1 gives "审核中".
  const code = () => (progress.data?.verifyStatus === 1 ? VERIFIED : (user.value?.verifyStatus ?? 0))
  // `enabled` stays true until the backend explicitly says false. In `state`, a code outside the
  // list falls back to the first entry.
  return {
    user,
    progress,
    enabled: computed(() => progress.data?.realnameEnabled !== false),
    state: computed(() => (progress.data || code() ? (STATES[code()] ?? STATES[0]) : UNKNOWN)),
  }
}

export function useVerification() {
  const page = usePage()
  const { user, progress, enabled, state } = useRealName()
  const form = reactive({ realName: '', idNumber: '' })
  const faceToken = ref('')
  const canSubmit = computed(() => enabled.value && !!form.realName && isLongIdNumber(form.idNumber))
  const scanFace = useSubmit(
    async () => {
      const token = await page.wait(checkFace(), { text: '启动人脸核验' })
      // An empty token is treated as a failure, so the toast below appears. A scan that the user
      // cancelled shows no toast.
      if (!token) throw new Error('no token')
      faceToken.value = token
      toast('人脸核验通过', { icon: 'success' })
    },
    { report: (failure) => failure instanceof Cancelled || toast('人脸核验未完成，请重试') },
  )

  const submit = useSubmit(
    async () => {
      if (!canSubmit.value) return toast('请填写正确的姓名与身份证号')
      // Not awaited here: `outcomeOf` receives the pending request together with the progress
      // record, so it can deal with a failed request as well.
      const sent = accepted(realnameVerify({ ...form, faceToken: faceToken.value, bizType: 1 }))
      await ofSameMember(outcomeOf(sent, progress, () => progress.data?.verifyStatus))
      // Reads the stored account again and changes only the status, which keeps its other fields.
      // Setting the ref also updates `state` at once.
      user.value = { ...stored.user.get(), verifyStatus: VERIFIED }
      stored.user.set(user.value)
      toast('实名认证成功', { icon: 'success' })
      return page.leave(PROGRESS, 900)
    },
    { report: failsWith('实名核验失败', '网络异常') },
  )

  return { enabled, state, form, faceToken, canSubmit, scanFace, submit, leave: () => router.leave(PROGRESS) }
}
