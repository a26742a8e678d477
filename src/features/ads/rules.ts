import type { AdDetail, AdRow, Claim } from '@/api/promotion/front/adLottery'
import type { AdRule } from '@/api/promotion/front/adRule'
import type { FairStores } from '@/api/promotion/front/marketFairStore'
import type { Option, Tone } from '@/components/controls/types'
import { safeDecode, type Query } from '@/platform/page'
import { parseTime, twoDigits } from '@/utils/countdown'
import { twoDecimals } from '@/utils/money'
import type { Id } from '@/utils/types'

export interface Badge {
  text: string
  tone: Tone
}

export const LIST_DRAWN = 4
const LIST_STATUS: Record<number, Badge> = {
  1: { text: '未开始', tone: 'orange' },
  2: { text: '立即参与', tone: 'brand' },
  3: { text: '已参与', tone: 'green' },
  4: { text: '已开奖', tone: 'grey' },
}
export const listStatus = ({ frontStatus }: AdRow): Badge => LIST_STATUS[frontStatus] ?? { text: '未知', tone: 'grey' }

export const RECORD_STATUS: Partial<Record<number, Badge>> = {
  2: { text: '进行中', tone: 'brand' },
  3: { text: '查看奖品', tone: 'brand' },
  4: { text: '已失效', tone: 'grey' },
  5: { text: '开奖失败', tone: 'grey' },
  6: { text: '未中奖', tone: 'grey' },
}
export const RECORD_TABS: Option<Id>[] = [
  { value: '', label: '全部' },
  { value: 2, label: '进行中' },
  { value: 3, label: '已中奖' },
  { value: 6, label: '未中奖' },
  { value: 5, label: '开奖失败' },
  { value: 4, label: '已失效' },
]

export const DETAIL = { upcoming: 1, open: 2, cancelled: 4, waiting: 6, short: 7, drawn: 8 }
interface DetailState {
  button: string
  icon: string
  timed?: boolean
  /** Whether the draw has ended or was cancelled. */
  closed?: boolean
  note?: string
}
const JOIN = { button: '参与抽奖', icon: 'gift-o' }
const SHARE = { button: '分享活动', icon: 'share-o' }
const DETAIL_STATUS: Record<number, DetailState> = {
  1: { button: '未开始', icon: 'clock-o', timed: true },
  2: { ...JOIN, timed: true },
  3: SHARE,
  4: { button: '已失效', icon: 'close', closed: true, note: '活动已取消，本次活动无效' },
  5: SHARE,
  6: { button: '待开奖', icon: 'underway-o', timed: true },
  7: { button: '开奖失败', icon: 'warning-o', closed: true, note: '未达成参与人数' },
  8: { button: '已开奖', icon: 'passed', closed: true },
}
export const detailState = ({ frontStatus }: AdDetail): DetailState => DETAIL_STATUS[frontStatus] ?? JOIN

/** Returns the button for the member's next step with a red packet, or a text if there is none. */
export function packetState(ad: AdDetail): { button?: '参与抽奖' | '查看奖品'; line?: string } {
  const { button, closed, note = button } = detailState(ad)
  const isJoined = ad.isJoin === 1
  if (ad.frontStatus === DETAIL.drawn && isJoined) return ad.isWin === 1 ? { button: '查看奖品' } : { line: '未中奖' }
  if (closed || ad.frontStatus === DETAIL.upcoming) return { line: note }
  return isJoined ? { line: '待开奖' } : { button: '参与抽奖' }
}

export const DAILY_LIMITS = ['当日参加单个商户广告活动已达到上限！', '当日参加的广告活动已达到上限！']

/** Returns the rule for joining a draw. A red packet has no required seconds, so its whole video must be watched. */
export const ruleText = ({ watchSecondsRequired: seconds, lotteryRequiredPeople }: AdRow) =>
  `用户${seconds ? `观看${seconds}秒` : '看完'}视频后可参加活动，满${lotteryRequiredPeople}人开奖`

export const couponLines = ({ couponInfo }: AdDetail) =>
  Object.entries({
    适用商品: couponInfo?.useTypeStr,
    使用时间: couponInfo?.effectiveTimeStr,
    墟券内容: couponInfo?.couponContentStr,
    墟券数量: couponInfo?.publishNum,
  }).flatMap(([label, value]) => (value ? `${label}: ${value}` : []))

export const prizeText = ({ redPacketType, totalAmount }: Claim) =>
  Number(redPacketType) === 2
    ? `价值${twoDecimals(totalAmount)}元商品红包！`
    : `${twoDecimals(totalAmount)}元现金红包！`

/** Returns how many seconds must be watched: at most the video's length, which is 0 while it is unknown. */
export const secondsToWatch = (required = 0, length: number) => Math.min(required, Math.floor(length) || Infinity)

export interface ClockFace {
  hours: string
  minutes: string
  seconds: string
  label: string
}
export const NO_TIME: ClockFace = { hours: '', minutes: '', seconds: '', label: '' }
export const BEFORE_START = '后开始'

/** Returns the texts of a countdown. Days are shown as hours. */
export function clockFace(ms: number, label: string): ClockFace {
  const left = Math.max(0, Math.floor(ms / 1000))
  return {
    hours: twoDigits(Math.floor(left / 3600)),
    minutes: twoDigits(Math.floor(left / 60) % 60),
    seconds: twoDigits(left % 60),
    label,
  }
}

type Period = Pick<AdRow, 'startTime' | 'endTime'>

/** Returns a countdown to the start, then to the end, then `over`. An invalid time counts as passed. */
export function countdownOf({ startTime, endTime }: Period, over = NO_TIME) {
  const [start, end] = [parseTime(startTime), parseTime(endTime)]
  return (now: number) =>
    now < start ? clockFace(start - now, BEFORE_START) : now < end ? clockFace(end - now, '后结束') : over
}

/** Whether an ad has started or ended since it was loaded, so that it must be reloaded. */
export const lagsBehind = ({ frontStatus, startTime, endTime }: AdRow, now: number) =>
  !(now < parseTime(startTime)) && (frontStatus === DETAIL.upcoming || !(now < parseTime(endTime)))

/** Returns query parameters with the host app's name in `app`. A scanned code has it as the second value of `scene`. */
export const hostOf = (query: Query): Query =>
  query.scene ? { app: safeDecode(safeDecode(query.scene)).split(',')[1] } : query

export const isMarkup = (content: string) => /<[a-z][^>]*>/i.test(content)

export const offersRule = (rule: AdRule) => !!('visible' in rule ? rule.visible : rule.content)

export function storeTags(data: FairStores) {
  const rows = Array.isArray(data) ? data : (data.list ?? data.records ?? [])
  return rows
    .map((row) => ({ storeId: row.storeId ?? row.id ?? row.vid ?? '', storeName: row.storeName || row.name || '' }))
    .filter(({ storeId, storeName }) => Number(storeId) > 0 && storeName.trim())
}
