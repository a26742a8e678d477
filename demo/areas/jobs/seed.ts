/*
 * Builds the demo members of the jobs area and plays a past for them into a world. `papers` and
 * `jobBody` turn short names and tables into request bodies, and `tellHistory` passes these to the
 * functions of the job, order and verification modules, with explicit times in the past.
 * Verifications come first, then orders in six states, then jobs without orders, and last the open
 * jobs with their applications. Times are counted back from the moment of seeding, so the history
 * looks equally recent whenever a world is made.
 */
import type { JobBody, VerifyBody } from '@/api/workcore/records'
import { DAY, MINUTE, timeText } from '../../core'
import type { World } from '../../world'
import { OWNER, seededMember } from '../account/seed'
import { JOB_TYPES, notify } from './common'
import { ageJob, askRefund, finishRefund, pay, publish, saveDraft, takeOffShelf } from './jobs'
import { advance, apply, cancelApplication, cancelOrder, complete, hire, reject, review } from './orders'
import { audit, submitVerification } from './verification'

/**
 * `at` must stay a single digit: it is added to the member id but appended as text to the mobile
 * number.
 */
const person = (at: number, name: string, avatar: string, about: string) => ({
  memberId: 26000 + at,
  mobile: `1372600000${at}`,
  name,
  avatar,
  about,
})
export const WORKER = person(1, '吴大勇', 'man-sky', 'a verified worker')
export const ENTERPRISE = person(2, '潘建国', 'man-sand', 'a verified enterprise')
export const WAITING = person(3, '李小梅', 'girl-rose', 'a worker under review')
export const REFUSED = person(4, '周永福', 'old-man-mint', 'a refused worker')
const SHORT = person(5, '徐桂香', 'woman-mint', 'an employer without pay password and with too little balance')
const HELPER = person(6, '蓝春花', 'woman-rose', 'another verified worker')
const PEOPLE = [WORKER, ENTERPRISE, WAITING, REFUSED, SHORT, HELPER]

export const accounts = PEOPLE.map(({ mobile, about }) => ({ mobile, about: `Jobs: ${about}` }))
/**
 * `SHORT` is the exception that lets payment fail: an empty pay password and a balance of 50,
 * where the others have 3000.
 */
export const makeMembers = () =>
  PEOPLE.map((one) =>
    seededMember(
      one.memberId,
      one.mobile,
      one.name,
      one.avatar,
      one === SHORT ? { payPwd: '', balance: 50 } : { balance: 3000 },
    ),
  )

const HOME = { province: '浙江省', city: '丽水市', district: '松阳县' }
const [FRONT, BACK] = ['card1', 'card2'].map((name) => `register/${name}.png`)
const PAPER = 'icon/memo.svg'

/**
 * Builds a complete verification request for one role. The three bodies in `own` are in role
 * order, 1 worker, 2 personal employer, 3 enterprise, and must supply the keys that `ROLES` in
 * verification.ts demands for the same position. Some of these keys are top-level fields, others
 * sit inside `materialJson`.
 */
function papers(
  roleType: number,
  { name, mobile, avatar }: Pick<typeof WORKER, 'name' | 'mobile' | 'avatar'>,
): VerifyBody {
  // The avatar name decides the gender: `girl-rose` and `woman-peach` give 2, `man-sky` gives 1. A
  // new avatar for a woman must contain one of the two words.
  const gender = /woman|girl/.test(avatar) ? 2 : 1
  const human = { realName: name, mobile, idCardNo: gender === 2 ? '331124198609150026' : '331124198609150018' }
  const card = { idCardFront: FRONT, idCardBack: BACK }
  const own = [
    {
      ...{
        ...human,
        gender,
        age: 40,
        heightCm: 165,
        weightKg: 60.5,
        jobCodes: 'TEA,PRUNE,LOAD',
        serviceRange: '松阳县 · 古市镇',
      },
      ...{ expectedPriceMin: 180, expectedPriceMax: 260, workExperience: '采茶十年，也做过三年装卸' },
      healthCertExpireTime: timeText(Date.now() + 200 * DAY),
      materialJson: JSON.stringify({ ...card, photo: `avatar/${avatar}.svg`, healthCert: PAPER }),
    },
    {
      ...human,
      settleBankCard: '6228480000000000018',
      materialJson: JSON.stringify({ ...card, bankCard: PAPER, handheldId: FRONT }),
    },
    {
      ...{ enterpriseName: '松阳云岭茶业合作社', creditCode: '93331124MA2E0X7K5R', bankAccount: '19850101040000018' },
      ...{ legalPerson: name, legalPersonMobile: mobile, contactName: name, contactMobile: mobile },
      materialJson: JSON.stringify({
        license: 'register/yyzz.png',
        legalId: FRONT,
        publicAccount: PAPER,
        accountLicense: PAPER,
      }),
    },
  ]
  // The role's own fields are spread last, so they would win over the shared address fields if a
  // key occurred in both.
  return { ...HOME, town: '古市镇', address: '红旗村 12 号', roleType, agreementAgreed: true, ...own[roleType - 1] }
}

/** By trade (工种): price, unit, quantity, town, village, address, description. */
const WORK: Record<string, [number, string, number, string, string, string, string]> = {
  采茶: [180, '天', 3, '古市镇', '红旗村', '水口茶园', '采一芽一叶，包午饭，茶篓由东家提供。'],
  果园采摘: [160, '天', 2, '四都乡', '西坑村', '后山橘园', '采摘蜜橘并装筐，坡地作业，请穿防滑鞋。'],
  翻地: [120, '亩', 4, '古市镇', '', '溪边菜地', '冬闲田翻耕起垄，东家有微耕机。'],
  茶园修剪: [220, '天', 2, '新兴镇', '', '大木山茶园', '双人修剪机轻修剪，清理枝条。'],
  挖笋: [2.5, '斤', 120, '玉岩镇', '', '竹林湾', '挖冬笋，当天过秤，不伤竹鞭。'],
  泥瓦工: [350, '天', 3, '西屏街道', '', '长虹路 86 号', '院墙砌筑和抹灰，材料已备齐。'],
  木工: [380, '天', 2, '四都乡', '', '老屋民宿', '修补木楼板和窗框，自带工具。'],
  装卸工: [35, '时', 4, '西屏街道', '', '浙南茶叶市场 3 号门', '茶叶装车，每箱约 25 斤。'],
  打包分拣: [22, '时', 6, '古市镇', '', '电商服务站', '番薯干称重、装袋、贴单，室内作业。'],
  保洁: [30, '时', 3, '象溪镇', '', '溪畔民宿', '六间客房退房打扫，换洗床品。'],
  酒席帮厨: [200, '天', 1, '古市镇', '红旗村', '文化礼堂', '二十桌喜宴，洗菜、传菜、收碗。'],
  三轮车送货: [40, '趟', 5, '双桥镇', '', '农资店', '把化肥送到周边各村，需自备三轮车。'],
}
const NAMES = Object.keys(WORK)

/**
 * Turns a row of `WORK` into a job request. The name must exist both in `WORK` and in `JOB_TYPES`,
 * otherwise this throws. `start` is a time in milliseconds, of which only the date is used.
 */
export function jobBody(jobName: string, start: number, headcount: number, requestId: string): JobBody {
  // The gap skips the village, which is not part of the request. `posted` writes it on the
  // finished job.
  const [unitPrice, unit, quantity, town, , address, description] = WORK[jobName]
  const hourly = unit === '时'
  // Hourly work starts at 08:00 and lasts `quantity` hours, so 4 hours end at 12:00 and 6 hours at
  // 14:00. Other work ends at 17:00 and gets a lunch break below.
  const end = hourly ? `${String(8 + quantity).padStart(2, '0')}:00` : '17:00'
  // The first day counts, hence `quantity - 1`: three days of work starting on the 10th end on the
  // 12th. Jobs paid by any other unit last one day, however large the quantity.
  const day = (later: number) => timeText(start + later * DAY).slice(0, 10)
  return {
    ...{ ...HOME, requestId, jobName, unitPrice, quantity, headcount, town, address, description },
    ...{
      jobCode: JOB_TYPES.find(({ name }) => name === jobName)!.code,
      workType: hourly ? 2 : 1,
      priceUnit: `元/${unit}`,
    },
    ...{ workStartDate: `${day(0)} 00:00:00`, workEndDate: `${day(unit === '天' ? quantity - 1 : 0)} 23:59:59` },
    ...{ shiftStart: '08:00', shiftEnd: end, workPeriods: [{ start: '08:00', end }] },
    restPeriods: hourly ? [] : [{ start: '11:30', end: '13:00' }],
    ...{ requirement: '身体健康，做过的优先。', settlementMethod: 'BY_ORDER', urgent: 0 },
  }
}

export function tellHistory(world: World) {
  const now = Date.now()
  // Negative arguments give the future, which `body` uses to turn "starts in n days" into a time.
  const ago = (days: number) => now - days * DAY
  const firm = ENTERPRISE.memberId
  const owner = { memberId: OWNER, name: '陈秋月', mobile: '13800138000', avatar: 'woman-peach' }
  const submit = (role: number, who: typeof owner, at: number) =>
    submitVerification(world, who.memberId, papers(role, who), at)

  // `OWNER` is verified as worker and as personal employer, because the orders below need that
  // member on both sides. The dates of 41 and 40 days ago lie before the oldest job, which is
  // posted 16 days ago.
  for (const [role, who] of [
    [1, owner],
    [2, owner],
    [1, WORKER],
    [1, HELPER],
    [3, ENTERPRISE],
    [2, SHORT],
  ] as const)
    audit(world, submit(role, who, ago(41)), '', ago(40))
  // No audit follows, so this verification stays at status 1. The next one is audited with a
  // reason and ends at status 3.
  submit(1, WAITING, now - 2 * MINUTE)
  audit(world, submit(1, REFUSED, ago(2)), '健康证照片模糊，请重新上传', ago(1))

  // The fresh id gives every body its own request id, so two postings of the same trade are not
  // taken for one repeated save.
  const body = (name: string, startsIn: number, heads: number) =>
    jobBody(name, ago(-startsIn), heads, `seed-${world.newId()}`)
  // Publishes and pays a job at the same moment. Drafts and unpaid jobs call `saveDraft` or
  // `publish` directly instead.
  function posted(employer: number, name: string, startsIn: number, heads: number, at: number) {
    const job = publish(world, employer, body(name, startsIn, heads), at)
    job.village = WORK[name][4]
    pay(world, job, at)
    return job
  }

  // Order status, and days until the work starts. `OWNER` gets two orders per status: as worker and as employer.
  const STARTS = [
    [5, -14],
    [4, -6],
    [3, -5],
    [6, 4],
    [2, -1],
    [1, 3],
  ]
  // Each order is walked forward from hiring and left as soon as it has its target status. The
  // comparisons below therefore follow the order of the states, and a step moved up or down would
  // change where the earlier ones stop.
  for (const [status, start] of STARTS) {
    for (const [employer, worker] of [
      [firm, OWNER],
      [OWNER, WORKER.memberId],
    ]) {
      // Posts the job two days before the work starts, or two days ago if the start is still
      // ahead: a start of -14 gives 16 days ago, a start of 4 gives 2 days ago.
      const at = ago(Math.max(0, -start) + 2)
      // Work in progress needs a job that is still running today. Both trades take three days, so
      // a start yesterday means an end tomorrow. The other states pick by position, and the offset
      // of 5 gives the two orders of a state different trades.
      const name =
        status === 2
          ? employer === firm
            ? '采茶'
            : '泥瓦工'
          : NAMES[(status + (employer === firm ? 5 : 0)) % NAMES.length]
      // Application and hiring follow 40 and 90 minutes after the posting, which keeps the times
      // of one order in sequence.
      const order = hire(
        world,
        apply(world, posted(employer, name, start, 1, at), worker, at + 40 * MINUTE),
        at + 90 * MINUTE,
      )
      if (status === 6) cancelOrder(world, order, '连日下雨，改期再约', ago(1))
      // Hired and cancelled orders end here, because their work has not begun.
      if (status === 1 || status === 6) continue
      advance(world, order, new Date(order.plannedStartTime).getTime())
      const end = new Date(order.plannedEndTime).getTime()
      if (status > 2) advance(world, order, end)
      // Both sides confirm half an hour after the planned end. Status 3 stops before this, so both
      // confirmations are still open there.
      if (status > 3)
        for (const side of ['employee', 'employer'] as const) complete(world, order, side, end + 30 * MINUTE)
      if (status < 5) continue
      // Seven days after the end is still before the reviews of three days ago: the three-day job
      // that began 14 days ago ended 12 days ago, which gives 5 days ago.
      advance(world, order, end + 7 * DAY)
      review(world, order, 'employee', { rating: 5, tags: '["结算准时"]', content: '东家实在，工钱一分不少。' }, ago(3))
      // Where `OWNER` is the employer, the second review is left out. That order still offers
      // `REVIEW` to `OWNER`, and the worker's review stays hidden.
      if (employer === firm)
        review(world, order, 'employer', { rating: 5, tags: '["干活麻利"]', content: '手脚快，下次还找她。' }, ago(3))
    }
  }

  // Bamboo shoots are paid by weight, so the job lasts one day, ten days ago. Nine days ago is
  // thus after its end, with nobody hired.
  ageJob(world, posted(OWNER, '挖笋', -10, 2, ago(12)), ago(9))
  // Shows a job taken down with its refund finished. The 保洁 job below is taken down too, but
  // without the two refund steps.
  const closed = posted(OWNER, '木工', 2, 1, ago(6))
  takeOffShelf(world, closed, '顾户手动下架', ago(5))
  askRefund(world, closed, ago(5))
  finishRefund(world, closed, ago(5))
  takeOffShelf(world, posted(OWNER, '保洁', -1, 2, ago(4)), '顾户手动下架', ago(2))
  saveDraft(world, OWNER, body('翻地', 9, 1), ago(1))
  publish(world, OWNER, body('酒席帮厨', 6, 3), now - 50 * MINUTE)
  // The wages alone are 30 × 3 × 2 = 180, more than the 50 that this employer has.
  publish(world, SHORT.memberId, body('保洁', 4, 2), now - 30 * MINUTE)

  // One open job per trade, varied by position: 2 to 6 days ahead, 2 to 5 places, posted 3 to 25
  // hours ago. Position 1 belongs to `OWNER`; positions 3, 7 and 11 belong to `SHORT`.
  const open = NAMES.map((name, at) => {
    const job = posted(
      at === 1 ? OWNER : at % 4 === 3 ? SHORT.memberId : firm,
      name,
      2 + (at % 5),
      2 + (at % 4),
      now - (3 + at * 2) * 60 * MINUTE,
    )
    // Scatters the distances between 0.8 and 12.7 without randomness, so every world gets the same
    // ones. Position 1 gives 37 / 10 + 0.8 = 4.5. Positions 4 and 9 have no distance, which shows
    // how a job looks without one.
    const distanceKm = at % 5 === 4 ? undefined : ((at * 37) % 120) / 10 + 0.8
    return Object.assign(job, {
      urgent: Number(at % 4 === 0),
      distanceKm,
      distance: distanceKm && `${distanceKm.toFixed(1)}km`,
    })
  })
  // Must be later than the newest posting above, which is 180 minutes old.
  const lately = now - 100 * MINUTE
  // The positions depend on the employers chosen above: job 1 is `OWNER`'s and receives two
  // applicants, while 3, 5 and 6 belong to others, so `OWNER` can apply there. These three end up
  // waiting, rejected and cancelled.
  for (const { memberId } of [WORKER, HELPER]) apply(world, open[1], memberId, lately)
  apply(world, open[3], OWNER, lately)
  reject(world, apply(world, open[5], OWNER, lately), '顾户未选择该报名', lately + 20 * MINUTE)
  cancelApplication(world, apply(world, open[6], OWNER, lately), '员工主动取消报名', lately + 30 * MINUTE)
  notify(world, OWNER, 'SAFETY', ['冬季务工安全提醒', '山路结霜，出工请注意防滑保暖'], '', now - 10 * MINUTE)
}
