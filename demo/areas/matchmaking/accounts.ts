/*
 * Finds matchmaking accounts by member, creates new ones and builds the consent records they hold.
 * CONSENTS is the shared table behind those records: newAccount fills an account from it, and
 * hasEntrusted later reads the stored result instead of the table.
 */
import type { Consent, LyUser } from '@/api/zozorazor/records'
import { refuse, timeText, type Call } from '../../core'
import type { World } from '../../world'
import type { Member } from '../account/records'
import type { LyAccount } from './records'

type Asker = Pick<Call, 'world' | 'member'>

/**
 * Gives undefined for a member without an account; ownAccount turns that into a refusal.
 */
export const accountOf = (world: World, memberId: number) => world.lyAccounts.find((one) => one.memberId === memberId)

/** Returns the matchmaking account of the logged-in member. Only requests that open an account work without one. */
export const ownAccount = ({ world, member }: Asker) =>
  accountOf(world, member().memberId) ?? refuse(200208, '尚未注册vu账号')

export const rowsOf = <Row extends { memberId: number }>({ memberId }: LyAccount, rows: Row[]) =>
  rows.filter((row) => row.memberId === memberId)

export const VERSIONS = { lyService: 'V1.0', single: 'V1.0' }
export const ENTRUST = 4

/**
 * Keyed by consentType. The optional scope may be a JSON string or a plain object, so code that
 * reads it must accept both.
 */
const CONSENTS: Record<number, [name: string, code: string, version: string, scope?: Consent['scope']]> = {
  1: ['用户协议', 'USER_SERVICE', 'V3.0'],
  2: ['隐私政策', 'PRIVACY_POLICY', 'V3.0'],
  3: ['单身承诺书', 'SINGLE_PROMISE', VERSIONS.single],
  [ENTRUST]: [
    '婚介服务补充协议',
    'ENTRUST_SERVICE',
    '2026-10',
    JSON.stringify({ fields: ['serviceScope', 'contact', 'meet'], purpose: '婚介服务履约与撮合' }),
  ],
  5: ['营销信息订阅', 'MARKETING', 'V1.0', { fields: ['站内消息', '短信'], purpose: '相亲活动与优惠通知' }],
  8: ['vu专区平台服务协议', 'LY_SERVICE', VERSIONS.lyService],
}

export function consent(consentType: number, consentAt = timeText()): Consent {
  // A type without a row in CONSENTS throws here, because undefined cannot be destructured.
  const [consentTypeDesc, agreementCode, agreementVersion, scope] = CONSENTS[consentType]
  const given = { consentResult: 1, consentResultDesc: '已同意', consentAt }
  return { consentType, consentTypeDesc, agreementCode, agreementVersion, scope, ...given }
}

/**
 * A withdrawn consent stays in the list, so its presence alone proves nothing; withdrawAt must be
 * unset as well.
 */
export const hasEntrusted = ({ consents }: LyAccount) =>
  consents.some(({ consentType, withdrawAt }) => consentType === ENTRUST && !withdrawAt)

/**
 * The userId is derived from the memberId: member 12 gets 800000012. ENTRUST is left out of the
 * initial consents, so hasEntrusted is false for a new account.
 */
export const newAccount = (member: Member, openedAt = timeText()): LyAccount => ({
  userId: 800_000_000 + member.memberId,
  memberId: member.memberId,
  mobile: member.memberMobile,
  nickname: `有缘人${member.memberMobile.slice(-4)}`,
  regionName: '',
  inheritPending: false,
  verified: false,
  profile: {},
  profileStatus: 0,
  reason: '',
  conditions: [],
  privacy: {},
  consents: [1, 2, 8, 3, 5].map((kind) => consent(kind, openedAt)),
  copies: [],
})

export const userRecord = ({ mobile, verified }: LyAccount): LyUser => ({ mobile, verifyStatus: verified ? 2 : 0 })
