/*
 * Loads a fair's envelope, shows it after a short delay and claims its coins. `refresh` runs on
 * creation and whenever the page is shown, and may start a load. The answer leaves only a button
 * if the stored day is today, and otherwise starts the timer for `open`. A claim turns the same
 * `packet` into the result, and a countdown then leads to the coin page. Both timers share
 * `stopTimer`, so hiding the page stops whichever is running.
 */
import { onScopeDispose, reactive } from 'vue'
import { platformCoinPopup, platformCoinReceive } from '@/api/promotion/front/platformCoin'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { modal, toast } from '@/platform/ui'
import { session } from '@/store/session'
import { Format } from '@/utils/dates'
import { filters } from '@/utils/filters'
import { useLoad } from '@/utils/load'
import { isSignedIn } from '@/utils/login'
import { dataOf, isOutcomeUnknown, reportAs, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'

const SHOW_AFTER_MS = 500
const COUNTDOWN = 2

const today = () => Format(new Date(), 'yyyy-MM-dd')
const memberId = () => (session.member ?? session.login)?.memberId ?? 'member'

/**
 * A function, because `packet` is changed in place and a change of member needs fresh values.
 */
const untouched = () => ({
  show: false,
  /** 1: the closed envelope. 2: the result. */
  step: 1,
  iconVisible: false,
  /** Whether the envelope was shown, or closed earlier that day. No further request is sent then. */
  opened: false,
  activityId: undefined as Id | null | undefined,
  /** Storage key for the day of the last closing. It contains the member's id, because it outlives a logout. */
  storageKey: '',
  title: '平台墟币',
  tagName: 'Vornhal · 墟币（平台墟币）',
  notice:
    '温馨提示：仅可在平台下单抵扣货款、不得提现、不得转账、不得兑换成现金，不具备货币属性，不属于支付、虚拟货币。',
  amountText: '0.00',
  expireTime: '',
  /** Seconds until the coin page opens by itself. 0: it does not open by itself. */
  countdown: 0,
})

/** A market fair's red envelope with coins (墟币). It opens by itself until it is claimed or closed that day. */
export function useEnvelope(miniAppId: string, needLogin: () => void) {
  const page = usePage()
  const packet = reactive(untouched())
  let member = memberId()
  let hidden = false
  // Set when a claim starts and cleared by `hide`, so after the wait it tells whether the page
  // stayed in view.
  let stayedSinceClaim = false
  let stopTimer = () => {}

  const activity = useLoad(() => dataOf(platformCoinPopup({ miniAppId }), null), {
    immediate: false,
    report: sayNothing,
    onLoad(found) {
      if (Number(found?.enable) !== 1) return
      const { activityId, fairId, title, tagName, notice } = found!
      Object.assign(packet, { activityId }, title && { title }, tagName && { tagName }, notice && { notice })
      packet.storageKey = `platformCoinPopupClosed_${member}_${fairId ?? ''}_${activityId ?? ''}`
      // Compares days, not a duration: an envelope closed at 23:59 can open by itself again after
      // midnight.
      if (storage.get<string>(packet.storageKey) === today()) packet.opened = packet.iconVisible = true
      else if (!hidden) {
        stopTimer()
        stopTimer = page.timeout(open, SHOW_AFTER_MS)
      }
    },
  })

  function refresh() {
    if (!isSignedIn()) return
    if (member !== memberId()) {
      member = memberId()
      // Must precede the reset. Otherwise a timer of the former member could open the envelope on
      // the new member's packet.
      stopTimer()
      activity.cancel()
      Object.assign(packet, untouched())
    }
    if (!packet.opened && !activity.loading) void activity.reload()
  }

  const open = () => void Object.assign(packet, { opened: true, show: true, step: 1, iconVisible: false })
  const mark = () => storage.set(packet.storageKey, today())

  // Only an unclaimed envelope becomes a button. Closing is ignored while a claim runs, because
  // its answer may turn the envelope into the result.
  function close() {
    if (packet.step !== 1 || claim.busy.value) return
    Object.assign(packet, { show: false, iconVisible: true })
    mark()
  }

  function toMyCoin() {
    // Keeps a tap and the countdown from opening the coin page twice.
    if (!packet.show) return
    stopTimer()
    packet.show = false
    mark()
    if (!router.navigate('/coin/myCoin')) toast('页面打开失败，请稍后重试')
  }

  const claim = useSubmit(
    async () => {
      const { step, activityId } = packet
      if (step !== 1) return
      if (!isSignedIn()) return needLogin()
      if (!activityId) return toast('活动信息异常，请稍后重试')
      stayedSinceClaim = true
      const coins = await page.wait(dataOf(platformCoinReceive({ activityId, miniAppId })), { text: '领取中' })
      Object.assign(packet, {
        step: 2,
        activityId: coins.activityId || activityId,
        amountText: filters.toFix(coins.amount ?? 0),
        expireTime: coins.validEndTime ?? '',
        tagName: coins.tagName || packet.tagName,
      })
      // A claim counts like a closing: on later visits that day, the envelope does not open by
      // itself.
      mark()
      if (!stayedSinceClaim) return
      packet.countdown = COUNTDOWN
      // The first tick changes 2 to 1 and the second calls `toMyCoin`, so the coin page opens
      // after 2 s.
      stopTimer = page.interval(() => (packet.countdown > 1 ? packet.countdown-- : toMyCoin()), 1000)
    },
    {
      // If the answer was lost, the coins may have arrived, so the member is asked to look instead
      // of to retry.
      report: (failure) =>
        isOutcomeUnknown(failure) ? void askToLook() : reportAs({ lost: '领取失败，请重试' })(failure),
    },
  )

  async function askToLook() {
    const content = '没有收到领取结果，墟币可能已经到账。请在「我的墟币」中查看。'
    if (await modal({ title: '提示', content, confirmText: '查看墟币' })) toMyCoin()
  }

  page.on('show', () => {
    hidden = false
    refresh()
  })
  page.on('hide', () => {
    hidden = true
    stayedSinceClaim = false
    packet.countdown = 0
    stopTimer()
  })
  // The arrow reads `stopTimer` at disposal. Passing the variable itself would keep the initial
  // empty function.
  onScopeDispose(() => stopTimer())
  refresh()

  return { packet, open, close, claim, toMyCoin }
}
