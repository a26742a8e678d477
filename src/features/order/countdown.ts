import { ref } from 'vue'
import type { BuyerOrder } from '@/api/business/front/orderInfo'
import { usePage } from '@/platform/page'
import { serverNow } from '@/platform/serverTime'
import { parseTime, twoDigits } from '@/utils/countdown'
import { activity, stage, state } from './record'

const SECOND = 1000
const MINUTE = 60 * SECOND
const HOUR = 60 * MINUTE
const DAY = 24 * HOUR
/** Reload this much later than planned, because `serverNow()` may be ahead of the backend's clock. */
const CLOCKS_MS = 3 * SECOND

/** Returns a duration as text, such as "1 小时 01 分钟 1秒". */
export function formatDuring(ms: number) {
  const days = Math.floor(ms / DAY)
  const hours = Math.floor((ms % DAY) / HOUR)
  const minutes = Math.floor((ms % HOUR) / MINUTE)
  const seconds = `${Math.floor((ms % MINUTE) / SECOND)}秒`
  const withMinutes = `${twoDigits(minutes)} 分钟 ${seconds}`
  if (days) return `${days} 天 ${hours} 小时 ${withMinutes}`
  if (hours) return `${hours} 小时 ${withMinutes}`
  return minutes ? withMinutes : seconds
}

/** Returns a duration as text, with seconds only in the last minute. */
export const formatRoughly = (ms: number) => formatDuring(ms).replace(/(分钟 )\d+秒$/, '$1')

/** Returns the time of "2026-05-01" and "10:30:45", to the minute. For malformed texts it is the current time. */
export function strtotime(date: string, time?: string) {
  const [year, month, day, noDay] = date.split('-')
  const [hours, minutes, seconds, noTime] = (time ?? '0:0:0').split(':')
  if (day === undefined || noDay !== undefined || seconds === undefined || noTime !== undefined) return serverNow()
  return new Date(Number(year), Number(month) - 1, Number(day), Number(hours), Number(minutes)).getTime()
}

const momentOf = (text?: string | null) => {
  const [date, time] = (text ?? '').split(' ')
  return strtotime(date, time)
}

/**
 * Countdown of the order page. At its end it calls `reload`. Only for the deposit of a ladder group (阶梯团) it sets
 * `isPayOver` instead, which removes the pay button.
 */
export function useOrderCountdown(reload: () => void, format = formatDuring) {
  const page = usePage()
  const stateTime = ref('')
  const isPayOver = ref(false)
  let stop = () => {}

  function clear() {
    stop()
    stateTime.value = ''
  }

  function follow(timeLeft: () => number, end: () => void, text = format) {
    clear()
    const first = timeLeft()
    if (!(first > 0)) return
    stateTime.value = text(first)
    stop = page.interval(() => {
      const rest = timeLeft()
      if (rest > 0) return void (stateTime.value = text(rest))
      clear()
      end()
    }, SECOND)
  }

  const countDown = (deadline: number) => follow(() => deadline - serverNow(), reload)

  /** Counts `seconds` down. With `order`, the deposit of a ladder group ends without a reload. */
  function countDownBySecond(seconds: number, order?: BuyerOrder) {
    const isDeposit = order?.orderType === activity.LADDER && order.orderSubState === stage.DEPOSIT
    const end = () => (isDeposit ? void (isPayOver.value = true) : reload())
    const start = serverNow()
    // Measure the time, because timers stop while the phone sleeps. The countdown ends one second late.
    const ticks = () => Math.round((serverNow() - start) / SECOND)
    follow(() => (seconds - Math.max(0, ticks() - 1)) * SECOND, end)
    if (isDeposit && seconds === 0) end()
  }

  function countup(order: BuyerOrder) {
    const { orderState, orderType, createTime, remainTime, autoReceiveTime } = order
    if (orderState === state.TO_PAY)
      countDown(momentOf(createTime) + (orderType === activity.PIN ? remainTime * SECOND : DAY))
    else if (orderState === state.SHIPPED) countDown(momentOf(autoReceiveTime))
    else clear()
  }

  /** Starts the countdown to the next deadline of the order, if it has one. */
  function start(order: BuyerOrder) {
    const { orderType, orderState, remainTime, ladderGroupDetailInfo: ladder, presellInfo: presale } = order
    // Show the pay button again after the deposit is paid, because the balance (尾款) is still to pay.
    isPayOver.value &&= order.orderSubState === stage.DEPOSIT
    if (orderState !== state.TO_PAY) return countup(order)
    if (orderType === activity.LADDER) {
      if (!ladder || ladder.orderSubState < stage.DEPOSIT) return clear()
      if (ladder.orderSubState === stage.DEPOSIT) return countDownBySecond(remainTime, order)
      const wait = Number(ladder.depositRemainTime)
      const isMade = ladder.orderSubState > stage.BALANCE || !(wait > 0)
      return countDownBySecond(isMade ? Number(ladder.remainEndTime) : wait + MINUTE / SECOND)
    }
    if (orderType === activity.PRESALE) {
      if (presale?.orderSubState === stage.DEPOSIT) return countDownBySecond(remainTime)
      const isOpen = presale?.orderSubState === stage.BALANCE && presale.isStartRemainPay
      if (isOpen) return countDownBySecond(Number(presale.remainEndTime))
      const opens = parseTime(presale?.remainStartTime) + CLOCKS_MS
      return follow(
        () => opens - serverNow(),
        reload,
        () => '',
      )
    }
    if (orderType === activity.SECKILL) return countDownBySecond(remainTime, order)
    countup(order)
  }

  return { stateTime, isPayOver, start }
}
