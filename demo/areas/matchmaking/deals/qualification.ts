/*
 * Keeps a matchmaker's qualification record and moves it through the states draft (0), under audit
 * (1), approved (2) and rejected (3). Edits by the member go through `change`, which hands a copy
 * to a callback, stores that copy and returns the view built by `qualificationOf`. `missingOf` is
 * the one list of open steps: the view shows it as the to-do list and `submitQualification`
 * refuses while it has entries. The verdict and the deposit are written straight to the record
 * they are given, and each notifies the matchmaker.
 */
import type { Practice, Qualification } from '@/api/zozorazor/matchmaker'
import { refuse, type Call } from '../../../core'
import type { World } from '../../../world'
import { accountOf } from '../accounts'
import { maskedName } from '../profile'
import type { Matchmaker } from './records'
import { matchmakerOf, notify, ownId } from './shared'

/**
 * The position is the `qualStatus` number, so 2 reads '已认证'. The order must match the numeric
 * tests in the functions below.
 */
export const QUAL_STATES = ['待提交', '审核中', '已认证', '未通过']
const FIRST_QUOTA = 1
const PAGE = '/ly/mm/qualification'

const PROMISES = [
  [
    '婚介服务承诺',
    '本人承诺如实介绍双方情况，不夸大、不隐瞒；按报价单约定的项目和周期提供服务；保守服务中知悉的个人信息，不向他人透露。',
  ],
  [
    '反飞单承诺',
    '本人承诺不引导用户绕开平台交易，不以见面费、介绍费等任何名义在平台之外收费；如有违反，接受扣除保证金和取消资质的处理。',
  ],
].map(([promiseTypeDesc, content], at) => ({
  promiseId: at + 1,
  promiseType: at + 1,
  promiseTypeDesc,
  content,
  versionNo: 'V1.0',
  isRequired: 1,
}))
const ID_CARD = {
  qualId: 1,
  qualType: 1,
  qualTypeDesc: '身份证',
  sourceType: 1,
  auditStatus: 1,
  auditStatusDesc: '已通过',
}

export const ownMatchmaker = (call: Call) => matchmakerOf(call.world, ownId(call)) ?? refuse(200104, '红娘档案不存在')

export function qualified(call: Call) {
  const own = ownMatchmaker(call)
  return own.qualStatus === 2 ? own : refuse(201302, '红娘资质未通过审核')
}

/**
 * The order of the entries matters, because `submitQualification` names just the first one. A fee
 * of 0 counts as filled in, since only null and undefined are tested.
 */
export const missingOf = ({ letter, signed, practice }: Matchmaker) => [
  ...(letter ? [] : ['上传村委推荐信']),
  ...PROMISES.filter(({ promiseType }) => !signed.includes(promiseType)).map((one) => `签署${one.promiseTypeDesc}`),
  ...(practice.serviceTownCode && practice.feeMin != null && practice.feeMax != null ? [] : ['填写服务区域与费用区间']),
]

/**
 * The account must exist. The practice is spread first so that the computed fields, such as
 * `realName`, win over stored ones. The mobile keeps three digits in front and four at the end:
 * 13800138000 becomes 138****8000.
 */
export function qualificationOf(world: World, own: Matchmaker): Qualification {
  const { verified, profile, mobile } = accountOf(world, own.mmId)!
  const { qualStatus, practice, letter, depositPaid } = own
  const villages: string[] = JSON.parse(practice.serviceVillageJson ?? '[]')
  // A member who is not verified has no known name here, even if the profile holds one.
  const known = (verified && profile.realNameMask) || ''
  return {
    ...practice,
    qualStatus,
    qualStatusDesc: QUAL_STATES[qualStatus],
    verifyStatus: Number(verified),
    faceVerified: verified,
    realName: practice.realName || known || '-',
    realNameMask: maskedName(known) || '-',
    depositPaid,
    depositAmount: depositPaid ? 1000 : 0,
    canTakeOrder: qualStatus === 2,
    mobileMask: `${mobile.slice(0, 3)}****${mobile.slice(-4)}`,
    serviceVillageDesc: villages.length ? `${villages.join('、')}（${villages.length}）` : '',
    qualifications: [...(verified ? [ID_CARD] : []), ...(letter ? [letter] : [])],
    promises: PROMISES.map((one) => ({ ...one, signed: Number(own.signed.includes(one.promiseType)) })),
    todoList: [...(qualStatus === 3 ? [`按审核意见修改：${own.reason}`] : []), ...missingOf(own)],
  }
}

/** Changes the member's qualification, or creates it. If `apply` refuses, nothing changes. */
export function change(call: Call, apply: (own: Matchmaker) => unknown) {
  const { world } = call
  const mmId = ownId(call)
  const known = matchmakerOf(world, mmId)
  if (known?.qualStatus === 1 || known?.qualStatus === 2) refuse(255, '资质审核中或已通过，暂不可修改')
  // `structuredClone` of undefined gives undefined, so a member without a record gets this empty
  // draft.
  const own = structuredClone(known) ?? {
    mmId,
    qualStatus: 0,
    reason: '',
    practice: {},
    signed: [],
    depositPaid: false,
    quota: FIRST_QUOTA,
  }
  // Runs on the copy and before the world is touched; this is what keeps the stored record intact
  // when `apply` throws.
  apply(own)
  // Drops the old record by identity and appends the new one. Objects taken from the collection
  // earlier are therefore stale after a change.
  world.lyMatchmakers = [...world.lyMatchmakers.filter((one) => one !== known), own]
  return qualificationOf(world, own)
}

/**
 * Takes `mobile` out, so it is checked here but does not become part of the stored practice.
 */
export function takePractice(own: Matchmaker, { mobile, ...practice }: Practice) {
  // The asterisk test rejects a masked name that a form sends back unchanged.
  if (practice.realName.length < 2 || practice.realName.includes('*')) refuse(255, '请填写真实姓名')
  if (mobile && !/^1\d{10}$/.test(mobile)) refuse(255, '手机号格式不正确')
  // Replaces the whole practice: a field left out of the request is gone afterwards.
  own.practice = practice
}

export function signPromise(own: Matchmaker, promiseType: number) {
  if (!PROMISES.some((one) => one.promiseType === promiseType)) refuse(255, '承诺书不存在')
  own.signed.push(promiseType)
}

export const letterOf = (qualId: number, fileKey: string) => ({
  qualId,
  fileKey,
  qualType: 2,
  qualTypeDesc: '村委推荐信',
  sourceType: 2,
  auditStatus: 0,
  auditStatusDesc: '待审核',
})

export function submitQualification(own: Matchmaker, practice: Practice) {
  // Must come before `missingOf`, which reads the service area and fees from the record.
  takePractice(own, practice)
  const [missing] = missingOf(own)
  if (missing) refuse(255, `请先${missing}`)
  own.qualStatus = 1
}

export function judgeQualification(world: World, own: Matchmaker, passed: boolean, reason: string) {
  if (own.qualStatus !== 1) refuse(255, '该红娘没有待审核的资质')
  Object.assign(own, { qualStatus: passed ? 2 : 3, reason })
  // The letter must be there: submitting refuses without one. Files count differently from the
  // record: 1 is passed and 2 failed here, while `qualStatus` uses 2 and 3.
  Object.assign(own.letter!, { auditStatus: passed ? 1 : 2, auditStatusDesc: passed ? '已通过' : '未通过' })
  if (passed) notify(world, [own.mmId], 'system', '红娘资质已通过', '可以去需求池接单了。', '/ly/mm/home')
  else notify(world, [own.mmId], 'system', '红娘资质未通过', reason, PAGE)
}

/**
 * Leaves `qualStatus` alone, and `missingOf` does not ask for the deposit. The amount in the text
 * must agree with the 1000 in `qualificationOf`.
 */
export function bookDeposit(world: World, own: Matchmaker) {
  own.depositPaid = true
  notify(world, [own.mmId], 'system', '保证金已登记', '平台已收到你的保证金 ¥1000。', PAGE)
}
