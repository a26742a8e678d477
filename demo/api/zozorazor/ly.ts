/*
 * Answers the `v3/zozorazor/ly/api` calls of the matchmaking area: registration, consents,
 * profile, weekly matches, packages, deals, meetings and reviews. Most handlers start from
 * `ownAccount` or `ownDeal`, so ids in a request are resolved within what belongs to the member,
 * and then call the rules in `areas/matchmaking`. Some use `ownAccount(call) &&` purely as a gate
 * before work that does not need the account. Accounts and messages are stored objects, and
 * handlers here change them directly. The package calls pass scope 1, whereas the matchmakers'
 * routes pass 2.
 */
import type * as calls from '@/api/zozorazor/ly'
import { checkSmsCode, memberByMobile, register as signUp, signIn } from '../../areas/login/signIn'
import {
  accountOf,
  consent,
  ENTRUST,
  hasEntrusted,
  ownAccount,
  rowsOf,
  userRecord,
  VERSIONS,
} from '../../areas/matchmaking/accounts'
import {
  applyRefund,
  dispute,
  paidDeal,
  previewRefund,
  reportNoShow,
  review,
} from '../../areas/matchmaking/deals/aftermath'
import { counterOffer, respond, roundsFor } from '../../areas/matchmaking/deals/bargain'
import { arrange, confirm, dealOfMeeting } from '../../areas/matchmaking/deals/meetings'
import { createDeal, makeSnapshot, payDeal } from '../../areas/matchmaking/deals/ordering'
import { appointmentOf, dealsOf, orderDetail, orderRow, ownDeal } from '../../areas/matchmaking/deals/orders'
import * as packs from '../../areas/matchmaking/deals/packages'
import { decide, ownPair, weeklyOf } from '../../areas/matchmaking/deals/picks'
import { ownId } from '../../areas/matchmaking/deals/shared'
import { unreadOf } from '../../areas/matchmaking/messages'
import { activate, carriedFields, register } from '../../areas/matchmaking/opening'
import { ageOf, maskedNumber, progressOf, saveProfile, todoOf, verify } from '../../areas/matchmaking/profile'
import { workbenchOf } from '../../areas/matchmaking/workbench'
import { paged, refuse, sameId, say, timeText, whole, type Answers } from '../../core'

/**
 * Limit of data copies per account and calendar day. The refusal text below spells the number out,
 * so change both together.
 */
const COPIES_A_DAY = 3

export default {
  'GET v3/zozorazor/ly/api/home/workbench': (call) => workbenchOf(call.world, ownAccount(call)),

  'GET v3/zozorazor/ly/api/message/list': (call) => {
    // The filter below puts the message's own category and 'all' in one array. A request for 'all'
    // thus matches every message, and another value matches only messages of that category.
    const own = rowsOf(ownAccount(call), call.world.lyMessages)
    return paged(
      call,
      own.filter(({ category }) => [category, 'all'].includes(call.data.category)),
    )
  },
  'GET v3/zozorazor/ly/api/message/summary': (call) => unreadOf(call.world, ownAccount(call)),
  'POST v3/zozorazor/ly/api/message/read': (call) => {
    const account = ownAccount(call)
    const own = rowsOf(account, call.world.lyMessages)
    // Searching the account's own rows means that the id of someone else's message is refused like
    // an unknown id.
    const message = own.find(({ notifyId }) => sameId(notifyId, call.data.notifyId)) ?? refuse(255, '消息不存在')
    message.readStatus = 1
    // The summary is computed after the flag is set, so the client gets unread numbers that
    // already account for this message.
    return unreadOf(call.world, account)
  },
  'POST v3/zozorazor/ly/api/message/read-all': (call) => {
    const account = ownAccount(call)
    for (const message of rowsOf(account, call.world.lyMessages)) message.readStatus = 1
    return unreadOf(call.world, account)
  },

  'POST v3/zozorazor/ly/api/user/sms/code': ({ data }) =>
    /^1\d{10}$/.test(data.mobile) ? say('发送成功') : refuse(255, '手机号格式不正确'),
  'POST v3/zozorazor/ly/api/user/register': (call) => {
    // The four agreement flags are taken out here, so that `register` receives only the fields of
    // the form.
    const { agreeService, agreePrivacy, agreeSingle, agreeLyService, ...form } = call.data
    // All four agreements are required; a single missing one refuses the registration.
    if (!(agreeService && agreePrivacy && agreeSingle && agreeLyService)) refuse(255, '请先同意全部协议')
    // Both checks precede the lookup below because `signUp` can create a member. A refusal at this
    // point leaves no half-registered member behind.
    checkSmsCode(form.smsCode)
    // Members may register with a second mobile number. For a guest, an unknown number creates a new member.
    const member = memberByMobile(call.world, form.mobile) ?? call.guest() ?? signUp(call.world, form.mobile)
    const account = register(call.world, member, form)
    // The session goes to the member found by the mobile number, who may differ from the one
    // signed in before. For example, if A submits a number that belongs to B, the account and the
    // token are B's.
    const token = signIn(call, member).access_token
    // `inheritPending` is sent as 0 or 1, replacing a field of the same name from `userRecord`,
    // since later properties win.
    return { ...userRecord(account), token, inheritPending: Number(account.inheritPending) }
  },
  'POST v3/zozorazor/ly/api/user/verify/realname': (call) =>
    verify(call.world, ownAccount(call), call.data.realName, call.data.idNumber),
  'GET v3/zozorazor/ly/api/user/todo': (call) => todoOf(call.world, ownAccount(call)),
  'GET v3/zozorazor/ly/api/user/todo/count': (call) => todoOf(call.world, ownAccount(call)).length,

  'GET v3/zozorazor/ly/api/user/consent': (call) => ownAccount(call).consents,
  'GET v3/zozorazor/ly/api/user/consent/entrust': (call) => {
    // This consent record serves only for its name and version. Nothing is added to the account,
    // so reading the terms does not sign them.
    const { consentTypeDesc: name, agreementVersion: version } = consent(ENTRUST)
    return { name, version, signed: hasEntrusted(ownAccount(call)) }
  },
  'POST v3/zozorazor/ly/api/user/consent/entrust/sign': (call) => {
    const account = ownAccount(call)
    // Signing twice changes nothing, which keeps the existing record as it is.
    if (hasEntrusted(account)) return
    // An earlier record of the same type is removed before the new one is appended, so the account
    // holds one entrust consent and lookups by type stay unambiguous.
    account.consents = [...account.consents.filter(({ consentType }) => consentType !== ENTRUST), consent(ENTRUST)]
  },
  'POST v3/zozorazor/ly/api/user/consent/withdraw': (call) => {
    const kind = Number(call.data.consentType)
    // `given` is the stored record, not a copy, so the assignment below changes the account.
    const given = ownAccount(call).consents.find((one) => one.consentType === kind) ?? refuse(255, '授权记录不存在')
    // `withdrawAt ?? timeText()` keeps the first time of withdrawal when the call is repeated.
    Object.assign(given, { consentResult: 3, consentResultDesc: '已撤回', withdrawAt: given.withdrawAt ?? timeText() })
  },

  'GET v3/zozorazor/ly/api/inherit/preview': ({ world, member }) => {
    // The preview starts from the member and not from `ownAccount`, because it also has to answer
    // for a member who has no matchmaking account yet.
    const fields = carriedFields(member())
    const conversion = { enabled: false, description: '当前等级暂无可折算的vu权益，开户后可单独选购会员套餐。' }
    // `alreadyRegistered` needs an account whose `inheritPending` is exactly false. With no
    // account the comparison is undefined against false, and with a pending one true against
    // false; both give false. The conversion and the grade name are sent only if there is at least
    // one field to carry over, as spreading false adds nothing.
    return {
      alreadyRegistered: accountOf(world, member().memberId)?.inheritPending === false,
      fields,
      agreementVersions: VERSIONS,
      ...(fields.length > 0 && { conversion, memberGradeName: '银卡会员' }),
    }
  },
  'POST v3/zozorazor/ly/api/inherit/activate': ({ world, member, data }) => {
    // Both refusals come before `activate`, so a request without a key or an agreement leaves the
    // account unchanged.
    if (!data.idempotentKey) refuse(255, '缺少请求标识')
    if (!data.agreements.single || !data.agreements.lyService) refuse(255, '请先同意全部协议')
    return { ...userRecord(activate(world, member(), data.fields)), nextPath: '/ly/inherit/todo' }
  },
  'GET v3/zozorazor/ly/api/inherit/fields': (call) => ownAccount(call) && carriedFields(call.member()),
  'POST v3/zozorazor/ly/api/inherit/confirm': (call) =>
    ownAccount(call) && userRecord(activate(call.world, call.member(), call.data.fields)),
  'GET v3/zozorazor/ly/api/inherit/todo': (call) => todoOf(call.world, ownAccount(call)),

  'PUT v3/zozorazor/ly/api/profile/section': (call) =>
    saveProfile(call.world, ownAccount(call), { ...call.data, submitAudit: 0 }),
  'POST v3/zozorazor/ly/api/profile/save': (call) => saveProfile(call.world, ownAccount(call), call.data),
  'GET v3/zozorazor/ly/api/profile/progress': (call) => progressOf(call.world, ownAccount(call)),
  'GET v3/zozorazor/ly/api/profile/detail': (call) => {
    const account = ownAccount(call)
    const { userId, profile, conditions } = account
    const { profileStatus, supplementRequired } = progressOf(call.world, account)
    const derived = { age: ageOf(profile), idcardMask: maskedNumber(profile.idcardNo), avatarUrl: profile.avatar }
    // Order matters in this object: the derived values and the fields after them replace profile
    // fields of the same name. `mateReqSaved` becomes true with the first stored condition.
    return { ...profile, ...derived, userId, profileStatus, supplementRequired, mateReqSaved: conditions.length > 0 }
  },
  'GET v3/zozorazor/ly/api/profile/mate-req': (call) => ({ items: ownAccount(call).conditions }),
  'POST v3/zozorazor/ly/api/profile/mate-req/save': (call) => {
    const account = ownAccount(call)
    // A missing minimum age counts as 21 and passes; 20 is refused.
    if ((call.data.ageMin ?? 21) < 21) refuse(255, '最低年龄不能小于 21 岁')
    // The request does not contain the names of the conditions, so the stored names are kept.
    const nameOf = (code: string) => account.conditions.find(({ fieldCode }) => fieldCode === code)?.fieldName
    // The request replaces the whole list, so conditions it leaves out are dropped. `nameOf` still
    // reads the old list, because `map` finishes before the assignment. A code that was not stored
    // before gets an undefined name.
    account.conditions = call.data.items.map((item) => ({ ...item, fieldName: nameOf(item.fieldCode) }))
  },
  'GET v3/zozorazor/ly/api/profile/privacy': (call) => ownAccount(call).privacy,
  'POST v3/zozorazor/ly/api/profile/privacy/save': (call) => void Object.assign(ownAccount(call).privacy, call.data),
  'POST v3/zozorazor/ly/api/profile/my/data': (call) => {
    const { mobile, copies } = ownAccount(call)
    // The checks run from the account's number to the SMS code to the daily limit, and the request
    // is recorded only after all three. A refused attempt does not use up one of the day's copies.
    if (call.data.mobile !== mobile) refuse(255, '手机号与账号绑定的手机号不一致')
    checkSmsCode(call.data.smsCode)
    // The first ten characters are taken as the day. Entries in `copies` come from the same
    // `timeText`, so a prefix test is enough to find today's.
    const today = timeText().slice(0, 10)
    // With two entries for today the request passes and becomes the third; the next finds three
    // and is refused. Entries of earlier days stay in the list but do not count.
    if (copies.filter((time) => time.startsWith(today)).length >= COPIES_A_DAY)
      refuse(255, '今日申请已达 3 次，请明天再试')
    // `copies` is the account's own array, so pushing to it is what stores the request.
    copies.push(timeText())
  },

  'GET v3/zozorazor/ly/api/match/weekly': (call) => {
    const weekly = weeklyOf(call.world, ownAccount(call))
    // The other fields of the weekly record pass through, and only `items` is replaced by the
    // result of `whole`.
    return { ...weekly, items: whole(call, weekly.items) }
  },
  'POST v3/zozorazor/ly/api/match/decide': (call) =>
    decide(call.world, ownPair(call, call.data.itemId), ownId(call), call.data.decision, call.data.reason),

  'GET v3/zozorazor/ly/api/member/packages': (call) =>
    ownAccount(call) && whole(call, packs.packagesOf(Number(call.data.roleScope), !!call.data.shelfStatus)),
  'POST v3/zozorazor/ly/api/member/order/create': (call) => packs.orderPackage(call, 1),
  'GET v3/zozorazor/ly/api/member/rights': (call) => whole(call, packs.rightsOf(call, 1)),
  'GET v3/zozorazor/ly/api/member/rights/log': (call) =>
    whole(call, rowsOf(ownAccount(call), call.world.lyLedger), 0, Number(call.data.limit)),
  'GET v3/zozorazor/ly/api/member/order/mine': (call) => paged(call, packs.orderRows(call, 1)),
  'GET v3/zozorazor/ly/api/member/order/detail': (call) => packs.packageRow(packs.ownOrder(call, 1)),
  'POST v3/zozorazor/ly/api/member/order/pay': (call) => packs.payPackage(call, 1),
  'GET v3/zozorazor/ly/api/member/order/pay/status': (call) => packs.payStatus(call, 1),
  'POST v3/zozorazor/ly/api/member/refund/apply': (call) => packs.applyPackageRefund(call, 1),

  'POST v3/zozorazor/ly/api/bargain/submit': counterOffer,
  'POST v3/zozorazor/ly/api/bargain/respond': respond,
  'GET v3/zozorazor/ly/api/bargain/list': (call) => whole(call, roundsFor(call)),

  'POST v3/zozorazor/ly/api/order/quote': makeSnapshot,
  'POST v3/zozorazor/ly/api/order/create': createDeal,
  'GET v3/zozorazor/ly/api/order/detail': (call) => orderDetail(call.world, ownDeal(call), ownId(call)),
  'GET v3/zozorazor/ly/api/order/mine': (call) =>
    paged(
      call,
      dealsOf(call.world, ownId(call)).map((deal) => orderRow(call.world, deal)),
    ),
  'POST v3/zozorazor/ly/api/order/pay/submit': payDeal,
  'POST v3/zozorazor/ly/api/order/refund/preview': (call) => previewRefund(paidDeal(call)),
  'POST v3/zozorazor/ly/api/order/refund/apply': applyRefund,
  'GET v3/zozorazor/ly/api/order/refund/list': (call) => whole(call, paidDeal(call).refunds),

  'POST v3/zozorazor/ly/api/meet/appoint': (call) =>
    appointmentOf(call.world, arrange(call.world, ownDeal(call), call.data), ownId(call))!,
  'POST v3/zozorazor/ly/api/meet/confirm': (call) => appointmentOf(call.world, confirm(call), ownId(call))!,
  'GET v3/zozorazor/ly/api/meet/detail': (call) => appointmentOf(call.world, ownDeal(call), ownId(call)) ?? null,
  'POST v3/zozorazor/ly/api/meet/no-show': (call) => reportNoShow(call.world, dealOfMeeting(call), call.data.feedback),
  'POST v3/zozorazor/ly/api/dispute/create': (call) => dispute(call.world, ownDeal(call), call.data),
  'GET v3/zozorazor/ly/api/dispute/list': (call) => whole(call, ownDeal(call).disputes),
  'POST v3/zozorazor/ly/api/review/submit': (call) => review(call.world, ownDeal(call), ownId(call), call.data),
  'GET v3/zozorazor/ly/api/review/list': (call) =>
    ownDeal(call).reviews.map(({ memberId, ...one }) => ({ ...one, mine: Number(memberId === ownId(call)) })),
} satisfies Answers<typeof calls>
