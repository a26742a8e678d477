/*
 * Simulates a shop's depository account and the transactions its owner signs at the bank. A
 * handler from `signing` checks the request and hands it to `signForBank` without changing the
 * account. Once the bank's page confirms, `onBankConfirmed` finds the same entry in `TRANSACTIONS`
 * and runs its `confirmed` step. Between the two, only the shop's id, `operType` and the card
 * number are carried along, so a step can use nothing else from the form.
 */
import type { BankFields, LcgAccount, LcgCard, Signing } from '@/api/seller/seller/lcgAccount'
import { refuse, type Call, type Fields } from '../../../core'
import type { World } from '../../../world'
import { signForBank } from '../../bank/bank'
import type { BankRequest } from '../../bank/records'
import { storeOf } from '../../goods/find'
import { profileOf } from '../settlement/profile'
import type { Depository } from './records'

export const OWN_BANK = '中国建设银行'

const card = (bankName: string, account: string, bankMbl: string): LcgCard => ({
  bankName,
  account,
  bankMbl,
  isAcFlg: 2,
})

/** Saves a shop's bank cards. The first one becomes the main card of its account. */
export function setCards(depository: Depository, cards: LcgCard[]) {
  // Needs at least one card. The main card is copied into the account, so cards should be changed
  // through here to keep both in step.
  const [{ account, bankName, bankMbl }] = cards
  depository.cards = cards
  Object.assign(depository.account, { account, bankNm: bankName, bankMbl })
}

/**
 * Starts over completely: the account, the cards, the authorisation for withdrawals and the
 * remittance are all replaced. The shop must exist, as the holder's details come from its profile.
 */
export function openAccount(world: World, depository: Depository, isEnterprise: boolean, userSts: string) {
  const profile = profileOf(world, storeOf(world, depository.storeId)!)
  const { contactName: name, contactPhone: phone, personCardNumber: idNo } = profile
  const holder: LcgAccount = isEnterprise
    ? {
        legalPerNm: name,
        legalPerIdNo: idNo,
        busRegCapital: '50',
        busScope: '初级农产品收购、加工与销售',
        agent: name,
        agentIdNo: idNo,
        agentMbl: phone,
      }
    : { realNm: name, idNo }
  const number = world.newId()
  depository.account = {
    ...holder,
    userSts,
    popState: 0,
    psCrpFlg: Number(isEnterprise),
    mbrCode: `00300${number}`,
    payAgrNo: `XY2026${number}`,
    rstMess: userSts === '0' ? '开户成功' : '已受理，等待银行审核',
  }
  // Back to 2, so that the owner has to authorise withdrawals again for the new account;
  // transaction 300012 sets it to 1.
  depository.authStatus = 2
  depository.remittance = undefined
  setCards(depository, [
    card(OWN_BANK, '6217001540001234567', phone),
    card('中国农业银行', '6228480328765439012', phone),
  ])
}

/** Returns a shop's depository account (存管账户). On first use, opens a personal one. */
export function depositoryOf(world: World, storeId: number) {
  const known = world.depositories.find((one) => one.storeId === storeId)
  if (known) return known
  const depository: Depository = { storeId, account: {}, cards: [], authStatus: 2 }
  openAccount(world, depository, false, '0')
  // Must follow `openAccount`, which clears the remittance.
  depository.remittance = {
    account: '33050169733500001288',
    accountName: '墟市平台资金存管专户',
    authAmt: '0.37',
    bankBchName: '中国建设银行松阳支行',
    bankBchNo: '105343700016',
    authSts: 1,
  }
  world.depositories.push(depository)
  return depository
}

export const ownDepository = ({ world, seller }: Pick<Call, 'world' | 'seller'>) =>
  depositoryOf(world, seller().storeId)

/**
 * The account can be opened in these states. Closing it sets 5, which is how a shop gets to open
 * another one.
 */
export const hasNoAccount = ({ account }: Depository) => ['', '5', '6'].includes(String(account.userSts))

function changeCards(depository: Depository, operType: string, number: string) {
  const { cards } = depository
  const others = cards.filter(({ account }) => account !== number)
  const chosen = cards.filter(({ account }) => account === number)
  // The last eight digits of the clock tell added cards apart. The phone number is that of the
  // main card.
  const added = card(OWN_BANK, `62170015400${String(Date.now()).slice(-8)}`, cards[0].bankMbl)
  // Keeps the list from becoming empty, which `setCards` could not handle.
  if (operType === '09' && !others.length) refuse(255, '不能解绑唯一的银行卡')
  // All outcomes are prepared and `operType` selects one; an unlisted value keeps the cards. The
  // order decides the main card: with cards A and B, type 10 for B gives B, A, and `setCards` then
  // makes B the main one.
  const changed: Record<string, LcgCard[] | undefined> = {
    '08': [...cards, added],
    '09': others,
    '10': [...chosen, ...others],
    '11': [{ ...cards[0], bankMbl: '13757800999' }, ...cards.slice(1)],
    '27': [...chosen, ...others],
    '30': [added, ...cards.slice(1)],
    '31': [added, ...cards.slice(1)],
  }
  setCards(depository, changed[operType] ?? cards)
  depository.account.userSts = '9'
}

const OPENING = 'platCusNO vendorId contPic1 platRoleID'
const COMPANY =
  'accType accountNm agent legalPerNm agentIdNo legalPerIdNo agentMbl agentIdType legalPerIdTyp busFullNm bussLicenseID legalFrontPic legalBackPic'
/** Further required fields of an account change, by `operType`. */
const NEEDS: Record<string, string[] | undefined> = {
  '09': ['account'],
  '10': ['account'],
  '11': ['account'],
  '23': ['certPic'],
  '27': ['account', 'changeAccFile'],
  '31': ['changeAccFile'],
}

/**
 * `needs` lists the required fields, separated by spaces. Without `confirmed`, a confirmed
 * transaction leaves the depository unchanged.
 */
interface Transaction {
  title: string
  needs: string
  confirmed?: (world: World, depository: Depository, subject: BankRequest['subject']) => unknown
}

const TRANSACTIONS: Record<string, Transaction | undefined> = {
  100003: {
    title: '开立个人存管账户',
    needs: `${OPENING} idNo idType realNm idFrontPic idBackPic`,
    // State 3 marks the account as accepted but still waiting for the bank, unlike the 0 used on
    // first use.
    confirmed: (world, own) => openAccount(world, own, false, '3'),
  },
  100004: {
    title: '开立企业存管账户',
    needs: `${OPENING} ${COMPANY} registrant`,
    confirmed: (world, own) => openAccount(world, own, true, '3'),
  },
  100006: {
    title: '变更个人账户信息',
    needs: 'mbrCode operType accountNm vendorId idType idNo legalFrontPic legalBackPic',
    confirmed: (_, own, { operType, account }) => changeCards(own, String(operType), String(account)),
  },
  100007: {
    title: '变更企业账户信息',
    needs: `mbrCode operType ${COMPANY} authorizerFrontPic authorizerBackPic`,
    confirmed: (_, own) => (own.account.userSts = '9'),
  },
  100009: { title: '重置交易密码', needs: 'mbrCode operType' },
  109999: {
    title: '注销存管账户',
    needs: 'mbrCode operType',
    confirmed: (_, own) => Object.assign(own.account, { userSts: '5', rstMess: '销户成功' }),
  },
  300012: { title: '授权平台办理提现', needs: 'trxCode', confirmed: (_, own) => (own.authStatus = 1) },
}

/** Makes the route handler that checks and signs a transaction, which the bank's page then asks to confirm. */
export const signing = (trxCode: string) => (call: Call<Signing>) => {
  const sent: Fields = call.data
  const { title, needs } = TRANSACTIONS[trxCode]!
  const operType = String(sent.operType ?? '')
  const isEdit = ['100006', '100007'].includes(trxCode)
  // Several change types can be joined with a bar, and each adds its own fields: `10|27` asks for
  // `account` and `changeAccFile`.
  const fields = [
    'pageRetUrl',
    ...needs.split(' '),
    ...(isEdit ? operType.split('|').flatMap((code) => NEEDS[code] ?? []) : []),
  ]
  // Empty values count as missing, and the first gap is the one reported. With no gap, a different
  // `trxCode` is refused under its own name.
  const missing = fields.find((field) => !(sent as BankFields)[field])
  if (missing || sent.trxCode !== trxCode) refuse(255, `缺少参数${missing ?? 'trxCode'}`)
  const depository = ownDepository(call)
  // Entries that begin with `OPENING` open an account and require that there is none; the others
  // require one. As first use already opens a personal account, a shop must close that before it
  // can open a company one.
  const opens = needs.startsWith(OPENING)
  if (opens !== hasNoAccount(depository)) refuse(255, opens ? '已开立存管账户' : '请先开立存管账户')
  const subject = { storeId: depository.storeId, operType, account: sent.account ?? '' }
  return signForBank({ trxCode, title, pageRetUrl: sent.pageRetUrl, subject })
}

export function onBankConfirmed(world: World, { trxCode, subject }: BankRequest) {
  // The optional calls let an unknown code, or one without a step such as 100009, pass without
  // effect and without looking up a depository.
  TRANSACTIONS[trxCode]?.confirmed?.(world, depositoryOf(world, Number(subject.storeId)), subject)
}
