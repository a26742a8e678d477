/*
 * Pins down the rules of the jobs zone as inputs with expected results, from texts and buttons to
 * QR codes, the region chain and the two forms. Many tests are tables whose rows override a few
 * fields of a shared base object. Clocks are passed in as fixed local dates. The last test works
 * on stored values, so its calls build on one another.
 */
import { describe, expect, test } from 'vitest'
import type { Job, JobOrder } from '@/api/workcore/records'
import { encodeQrCode, penalty } from './detail/qrCode'
import { footer, refundQuestion, type Viewer } from './detail/rules'
import { shareOf } from './detail/share'
import { rangeStart, sideText } from './lists/ownJobs'
import { orderButtons, orderCard, parseTags, startCountdown } from './orders/rules'
import { blankPeriod, feesOf, firstFault, payload, unitGroups, writingOf } from './publish/rules'
import { storedArea, storeTown } from './region/area'
import { useRegionChain, type Place } from './region/chain'
import { dateTime, isPaid, money, percent, placeText, priceText, workAmount, workTime } from './shared/texts'
import { bodyOf, formOf, mobileFromToken, withRegion } from './verify/form'
import { withCard } from './verify/idCard'
import { whatIsMissing } from './verify/roles'
import { millisLeft, withdrawWindowText } from './verify/status'
import { noticeSign, visibleJobs } from './zone/rules'

const shift = { shiftStart: '08:00', shiftEnd: '18:00' }

// Some rows mark edges. A price of 0 is given, '' is not. Valid JSON that is no list falls back to
// the shift times. Six months before the 31st is a day that February lacks, so it rolls over into
// March. The deadline ends in Z, but must be read as local time to leave 59 seconds in whatever
// time zone.
test.each([
  [money(0), '¥0.00'],
  [money(''), '-'],
  [dateTime('2024-05-01 08:30:00', true), '2024-05-01'],
  [dateTime('待定'), '待定'],
  [percent(0.07), '7%'],
  [percent(0.004), '0.4%'],
  [priceText({ unitPrice: 150, priceUnit: '元/日' }, { short: true }), '150 元 / 日'],
  [workAmount({ quantity: 3, priceUnit: '元/时' }, { hours: true }), '3小时'],
  [
    workTime(
      { ...shift, workPeriodsJson: '{"a":1}', restPeriods: '[{"start":"12:00","end":"13:00"}]' },
      { breakSeparator: '、' },
    ),
    '08:00-18:00（午休 12:00-13:00）',
  ],
  [rangeStart(6, new Date(2025, 7, 31)), '2025-03-03'],
  [
    sideText({ quantity: 0, headcount: 5, workStartDate: '2025-03-01', workEndDate: '2025-03-03 23:59:59' }),
    '3 天 · 5 人',
  ],
  [
    sideText({ priceUnit: '元/时', workStartDate: '2025-03-01', workPeriods: [{ start: '8:00', end: '17:30' }] }),
    '2025-03-01 08:00:00-17:30',
  ],
  [sideText({ priceUnit: '元/时', workStartDate: '2025-03-01' }), '2025-03-01 起'],
  [startCountdown('2025-03-02 02:30:00', +new Date(2025, 2, 1)), '距开工 1 天 2 小时'],
  [
    withdrawWindowText(millisLeft('2026-03-09T10:15:00.000Z', +new Date(2026, 2, 9, 10, 14, 1)), 15),
    '15 分钟内可撤回 · 剩 00:59',
  ],
  [placeText({ city: '丽水市', district: '松阳县', town: '松阳县' }), '丽水市 · 松阳县'],
  [parseTags('准时, 好沟通').join('|'), '准时|好沟通'],
  [mobileFromToken('no token'), ''],
])('formats a text as "%s"', (text, expected) => expect(text).toBe(expected))

// A given payment status outranks the job status, so '0' makes a recruiting job unpaid. Null
// counts as not given, and then the job status decides.
test.each([
  [{ status: 2 }, true],
  [{ status: 3, paymentStatus: null }, true],
  [{ status: 1 }, false],
  [{ status: 4 }, false],
  [{ status: 2, paymentStatus: '0' }, false],
  [null, false],
])('the job %o counts as paid: %s', (job, isHeld) => expect(isPaid(job as Job | null)).toBe(isHeld))

test('sorted by distance, jobs without a distance come last and keep their order', () => {
  // Distance 0 counts as no distance: job 3 stays behind job 1 instead of leading the list.
  const jobs = [{ jobId: 1 }, { jobId: 2, distanceKm: 9 }, { jobId: 3, distanceKm: 0 }, { jobId: 4, distanceKm: 2 }]
  expect(visibleJobs(jobs, 0, true).map(({ jobId }) => jobId)).toEqual([4, 2, 1, 3])
})

test.each([
  [{ eventCode: 'WC_ORDER_REFUNDED' }, 'green'],
  [{ eventCode: 'WC_ORDER_CANCELLED', bizType: 'settlement' }, 'blue'],
  [{ eventCode: 'WC_VERIFY_RESULT', title: '认证已通过' }, 'green'],
  [{ eventCode: 'WC_VERIFY_RESULT', title: '认证被驳回' }, 'blue'],
  [{}, 'red'],
])('the icon of the notification %o is %s', (notice, tone) => expect(noticeSign({ id: 1, ...notice }).tone).toBe(tone))

describe('the job detail', () => {
  // The id stays text because it exceeds 2^53. As numbers, it and the id ending in 2 below would
  // be equal, and another job would pass for the member's own.
  const job = { jobId: '730000000000000001', employerId: 7, status: 2 }
  const member: Viewer = {
    detail: {},
    job,
    signedIn: true,
    memberId: '8',
    ownJobs: [],
    roles: [],
    applicationsKnown: true,
    myStatus: 0,
  }
  const roles = [{ roleType: 2, verified: true }]

  // A job is the viewer's own if it is in `ownJobs`, if `memberId` '7' matches the numeric
  // `employerId`, or if the detail says `isEmployer`. While `ownJobs` is undefined this is still
  // open, so the footer shows loading instead of an application button.
  test.each<[Partial<Viewer>, string]>([
    [{ signedIn: false }, '分享给工友 登录后报名'],
    [{}, '报名'],
    [{ roles: [{ roleType: 1, verifyStatus: 3 }] }, '认证被驳回 · 重新提交'],
    [{ detail: { canApply: true } }, '确认报名'],
    [{ roles }, '分享给工友 确认报名'],
    [{ roles, ownJobs: undefined }, '分享给工友 加载中…'],
    [{ roles, ownJobs: [{ jobId: '730000000000000002' }] }, '分享给工友 确认报名'],
    [{ roles, myStatus: 1 }, '取消报名'],
    [{ roles, myStatus: 4 }, '已取消报名'],
    [{ ownJobs: [job] }, '下架 查看报名（0）'],
    [{ memberId: '7', job: { ...job, status: 4, paymentStatus: '1' } }, '重新上架 申请退款 查看报名（0）'],
    [{ memberId: '7', job: { ...job, status: 4, paymentStatus: 2 } }, '查看报名（0）'],
    [{ detail: { isEmployer: true }, job: { ...job, status: 1 } }, '立即支付'],
    [{ roles, job: { ...job, status: 1 } }, '暂不可报名'],
  ])('for the viewer %o the footer shows "%s"', (viewer, texts) =>
    expect(
      footer({ ...member, ...viewer })
        .map(([, text]) => text)
        .join(' '),
    ).toBe(texts),
  )

  // Two of the three places are not filled, so 300 × 2 / 3 = 200 goes back.
  test.each(['payableAmount', 'actualPayAmount'])('estimates the refund from %s for the workers not hired', (paid) =>
    expect(refundQuestion({ headcount: 3, hiredCount: 1, [paid]: 300 })).toContain('¥200.00'),
  )
})

test('if a job has no share code and no id, its shared link takes them from the query of the page', () => {
  expect(shareOf({}, { jobId: '9' }).path).toBe('/wc/job/detail?jobId=9')
  // The share code of the query outranks even the job's own id.
  expect(shareOf({ jobId: '8' }, { shareCode: 'A' }).path).toBe('/wc/job/detail?shareCode=A')
})

describe('the QR code', () => {
  // Length counts UTF-8 bytes, not characters: 工 takes three, so 60 of them make 180. Text too
  // long for version 10 is cut, not refused.
  test.each([
    ['0 bytes', '', 1],
    ['14 bytes', '1'.repeat(14), 1],
    ['15 bytes', '1'.repeat(15), 2],
    ['180 bytes', '工'.repeat(60), 9],
    ['297 bytes, which are cut,', '工'.repeat(99), 10],
  ])('a text of %s gets the smallest version that fits', (_, text, version) =>
    expect(encodeQrCode(text)).toMatchObject({ version, size: 4 * version + 17 }),
  )

  // The grid holds four overlapping 2 × 2 squares at 3 points each, hence 4 * 3. All modules are
  // dark, and that imbalance adds the 100.
  test('the penalty counts one-coloured areas of 2 × 2 and 3 × 3 modules, and an uneven share of dark ones', () =>
    expect(penalty(Array(3).fill([true, true, true]))).toBe(6 + 4 * 3 + 100))
})

test('each side of an order sees its own amount; once cancelled, only the employer can contact the service', () => {
  const order: JobOrder = { orderId: 1, status: 1, payableAmount: 103, employeeAmount: 100 }
  expect(orderCard(order, true)).toMatchObject({ label: '预计支出', amount: '¥103.00' })
  expect(orderCard(order, false)).toMatchObject({ label: '预计实收', amount: '¥100.00' })
  // Both roles get the same `actions`, so the difference comes from `currentRole` alone: 1 is the
  // worker, 2 the employer.
  const contact = (currentRole: number) =>
    orderButtons({ order: { ...order, status: 6 }, job: {}, currentRole, actions: ['CONTACT_SERVICE'] }).contact
  expect([contact(1), contact(2)]).toEqual([false, true])
})

test('a list of towns is ignored if another region was chosen before it arrived', async () => {
  const place = (regionName: string): Place => ({ regionName, regionCode: regionName })
  const answers: ((list: Place[]) => void)[] = []
  const { lists, choose } = useRegionChain(2, () => new Promise((answer) => answers.push(answer)))
  const both = [choose(0, place('甲')), choose(0, place('乙'))]
  // The later choice is answered first. The answer for 甲 then finds that the turn has moved from 1
  // to 2, and leaves the lists alone.
  answers[1]([place('乙镇')])
  answers[0]([place('甲镇')])
  await Promise.all(both)
  expect(lists.value.at(-1)).toEqual([place('乙镇')])
})

describe('the verification', () => {
  // Both texts are valid JSON, so parsing succeeds and the shape checks must reject them. Rejected
  // periods become the default working day, not an empty list.
  test('ignores stored JSON of the wrong shape, and takes only 1 as consent', () =>
    expect(formOf({ materialJson: '["a"]', availablePeriods: '{}', agreementAgreed: 2 })).toMatchObject({
      materials: {},
      periods: [{ start: '08:00', end: '18:00' }],
      agreed: false,
    }))

  test("takes a worker's missing town and address from the district", () =>
    expect(bodyOf(formOf({ district: '松阳县', healthCertExpireTime: '2027-05-01 12:00:00' }), 1)).toMatchObject({
      town: '松阳县',
      address: '松阳县 · 全区',
      healthCertExpireTime: '2027-05-01 00:00:00',
      age: undefined,
    }))

  test('another service region (服务范围) replaces the address; a whole district leaves the town empty', () => {
    const form = formOf({ district: '松阳县', town: '松阳县', address: '松阳县 · 全区' })
    expect(form.town).toBe('')
    // The old address must be emptied here, since `bodyOf` prefers a filled address to the service
    // range.
    Object.assign(form, withRegion({ province: '浙江省', city: '丽水市', district: '遂昌县', town: '妙高街道' }, 1))
    expect(bodyOf(form, 1)).toMatchObject({ town: '妙高街道', address: '遂昌县 · 妙高街道' })
  })

  // 60 is already out of range because the limit is exclusive. `formOf` turns 0 into an empty
  // text, so it counts as missing.
  test('the message names the age if it is out of range, but not if it is missing', () =>
    expect([60, 0].map((age) => whatIsMissing(formOf({ age }), 1)?.slice(0, 2))).toEqual(['年龄', '请补']))

  const card = (IDNumber: string) => ({ Name: '叶春兰', IDNumber })
  const nested = (value: object, depth: number): object => (depth ? nested({ data: value }, depth - 1) : value)
  // The clock stands one day before the first card's birthday, so the age is 36, not 37. An odd
  // 17th digit gives gender 1, an even one 2. The second card's holder is 15, so the form keeps
  // its 30. Without a number, `sex` and `birth` are used.
  test.each([
    [
      'that is nested, and encoded twice as JSON',
      JSON.stringify(JSON.stringify(nested(card('33252819881231003x'), 3))),
      { realName: '叶春兰', idCardNo: '33252819881231003X', age: '36', gender: '1' },
    ],
    [
      'of a minor, whose age is not taken',
      card('332528201006150028'),
      { realName: '叶春兰', idCardNo: '332528201006150028', age: '30', gender: '2' },
    ],
    [
      'without a number',
      { ...card(''), sex: 'Female', birth: '1990年5月6日' },
      { realName: '叶春兰', idCardNo: '', age: '35', gender: '2' },
    ],
    ['that is nested too deeply', nested(card('1'), 7), undefined],
  ])('reads an ID card %s', (_, answer, person) =>
    expect(withCard({ realName: '', idCardNo: '', age: '30', gender: '' }, answer, new Date(2025, 11, 30))).toEqual(
      person,
    ),
  )
})

describe('publishing', () => {
  const place = { province: '浙', city: '丽', district: '松', town: '古', village: '红', address: '茶园' }
  const job = {
    ...place,
    ...shift,
    jobNo: 'ZG1',
    unitPrice: 100,
    quantity: 2,
    headcount: 3,
    workStartDate: '2027-01-02 00:00:00',
    workEndDate: '2027-01-02',
  }
  const writing = writingOf(job, '9', {})
  const work = writing.workPeriods

  // A blank break passes, a half-filled one does not. A blank work period is a fault even next to
  // a complete one.
  test.each([
    ['that is complete', {}, undefined],
    ['with an empty work period', { workPeriods: [...work, blankPeriod()] }, '请选择完整的用工时段'],
    ['with work past midnight', { workPeriods: [{ start: '22:00', end: '06:00' }] }, '请选择完整的用工时段'],
    ['with an empty break', { restPeriods: [blankPeriod()] }, undefined],
    ['with a break that has no end', { restPeriods: [{ start: '12:00', end: '' }] }, '请检查休息时段'],
    [
      'that ends before it starts',
      { form: { ...writing.form, workEndDate: '2027-01-01' } },
      '结束日期不能早于开始日期',
    ],
  ])('checks a form %s', (_, change, fault) => expect(firstFault({ ...writing, ...change }, true)).toBe(fault))

  test('sends all fields of a loaded job except its village, and only complete periods', () => {
    // The job does carry a village, so the check for its absence is meaningful. The end date gains
    // the last second of its day.
    const body = payload({ ...writing, workPeriods: [...work, blankPeriod()] }, 'id')
    expect(body).toMatchObject({
      jobId: '9',
      jobNo: 'ZG1',
      workEndDate: '2027-01-02 23:59:59',
      workPeriods: work,
      ...shift,
    })
    expect(body).not.toHaveProperty('village')
  })

  test('the estimated fees add up to the cent', () => {
    expect(feesOf(writing.form).total).toBe('621.71')
    // The rounded parts must add up as shown: 100.17 + 3.01 = 103.18, and with 0.62 that makes
    // 103.80.
    expect(feesOf({ ...writing.form, unitPrice: 100.17, quantity: 1, headcount: 1 })).toMatchObject({
      ...{ labor: '100.17', service: '3.01', escrow: '103.18', payment: '0.62', total: '103.80' },
    })
  })

  test('choosing another category removes the former trade (工种)', () => {
    const former = { ...writing, form: { ...writing.form, jobCode: 'TEA', jobName: '采茶' } }
    expect(payload(former, 'id')).toMatchObject({ jobCode: 'TEA' })
    const category = { code: 'HOME', name: '家政帮工' }
    // Only the category changes while the form still holds TEA, so `payload` itself has to drop
    // the trade.
    expect(payload({ ...former, category }, 'id')).toMatchObject({ jobCode: '', jobName: '' })
  })

  test('lists units of unknown types last', () => {
    // The unknown type comes first here, so input order can't pass the test. A unit without a type
    // joins the group by piece.
    const units = ['X', undefined, 'TIME'].map((valueType) => ({ code: '', name: '', valueType }))
    expect(unitGroups(units).map(({ title }) => title)).toEqual(['按时间', '按件数 · 数量', 'X'])
  })
})

test('storing another town removes the stored village', () => {
  storeTown('古市镇', '红旗村')
  storeTown('古市镇')
  expect(storedArea()).toEqual({ town: '古市镇', village: '红旗村' })
  // `storeTown` has to compare with the stored town before overwriting it, or this change would go
  // unnoticed and 红旗村 would stay.
  storeTown('四都乡')
  expect(storedArea()).toEqual({ town: '四都乡' })
})
