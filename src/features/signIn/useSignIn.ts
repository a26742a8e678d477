/*
 * Derives the phase and the countdown from the loaded activity and `seenAt`, the server time at
 * the last load or countdown end. When a countdown ends, the activity is loaded again. Signing in
 * marks the loaded activity as signed and invalidates the page.
 */
import { computed, ref } from 'vue'
import { integralLogGetMemberIntegral } from '@/api/member/front/integralLog'
import { signActivityDetail, signActivityDoSign, type SignInfo } from '@/api/promotion/front/sign'
import { device } from '@/platform/device'
import { usePage } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { toast } from '@/platform/ui'
import { useSecondsLeft } from '@/utils/clock'
import { useLoad, type Load } from '@/utils/load'
import { accepted, dataOf, isOutcomeUnknown, Refusal, reportFailure, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { phaseOf } from './rules'

const CLOSED = 255
const SOURCES: Record<string, number | undefined> = { android: 3, ios: 4 }

/** Loads the sign-in activity (null if there is none) and the member's points. `sign` signs in for today. */
export function useSignIn() {
  const page = usePage()
  const seenAt = ref(serverNow())

  async function ask() {
    try {
      const info = await dataOf(signActivityDetail(), null)
      return info?.startTime ? info : null
    } catch (failure) {
      // Only a refusal with this code keeps the activity loaded before, or null if there was none.
      // Other failures go on to `useLoad`.
      if (!(failure instanceof Refusal) || failure.code !== CLOSED) throw failure
      toast(failure.message)
      return activity.data ?? null
    }
  }

  // The type is written out because `ask` reads `activity`, so TypeScript could not infer it from
  // this initializer.
  const activity: Load<SignInfo | null> = useLoad(ask, {
    report: sayNothing,
    renews: true,
    onLoad: () => (seenAt.value = serverNow()),
  })
  const points = useLoad(() => dataOf(integralLogGetMemberIntegral()), { report: sayNothing })

  // The app may have been left open overnight.
  const isToday = () => new Date(seenAt.value).toDateString() === new Date(serverNow()).toDateString()
  page.on('show', () => void (isToday() || page.invalidate()))

  const standing = computed(() => activity.data && phaseOf(activity.data, seenAt.value))
  const secondsLeft = useSecondsLeft(
    () => standing.value?.until,
    () => {
      // Set before the reload, so that the phase changes without waiting for the answer.
      seenAt.value = serverNow()
      void activity.reload()
    },
  )

  const sign = useSubmit(
    async () => {
      const { signActivityId } = activity.data!
      toast((await accepted(signActivityDoSign({ source: SOURCES[device.platform] ?? 0, signActivityId }))).msg)
      activity.data = { ...activity.data!, isSign: 2 }
      page.invalidate()
    },
    {
      report(failure) {
        // A refusal with a known outcome shows this fixed text instead of the backend's message.
        if (failure instanceof Refusal && !isOutcomeUnknown(failure)) toast('签到活动已结束')
        else reportFailure(failure)
      },
    },
  )

  return { activity, points, phase: computed(() => standing.value?.phase), secondsLeft, sign }
}
