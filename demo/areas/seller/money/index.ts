/*
 * Sets up the money side of the demonstration shop: records added to the world, events it listens
 * to, and the states, hooks and page openings that can be chosen. States put `SHOP` into a given
 * situation, while hooks play the bank or the platform for the shop in `storeId`. Both reach a
 * shop's account and bills through `depositoryOf` and `ledgerOf`, and leave bookings and bill
 * moves to the functions of the neighbouring modules.
 */
import { defineArea, type Opening } from '../../../area'
import { cents, refuse, type Call } from '../../../core'
import type { World } from '../../../world'
import { storeOf } from '../../goods/find'
import { ownerMobile } from '../../shop/seed'
import { SHOP } from '../home/seed'
import { profileOf } from '../settlement/profile'
import { archivedLines } from './amounts'
import { billIn, billOrder, issueBill, ledgerOf, moveBill } from './bills'
import { depositoryOf, onBankConfirmed, openAccount, setCards } from './depository'
import { addFlow, auditWithdrawal, feesOf } from './flows'
import { BILL_TO_CONFIRM, billNumber } from './records'
import { makeStaff, UNION_SHOP } from './seed'

/**
 * Worked out from the shop and the count alone, so hooks and openings can name this bill before a
 * ledger exists.
 */
const { billId, billSn } = billNumber(SHOP, BILL_TO_CONFIRM)
const storeId = String(SHOP)
/**
 * A missing, empty or non-numeric `storeId` falls back to the demonstration shop.
 */
const shopOf = ({ data }: Call) => Number(data.storeId) || SHOP

const seller: Opening = { side: 'seller' }
const union: Opening = { side: 'seller', as: ownerMobile(UNION_SHOP) }
const profile = (world: World, id = SHOP) => profileOf(world, storeOf(world, id)!)

/**
 * Replaces the whole account, so no details of a former one stay behind. `authStatus` keeps its
 * value.
 */
function noAccount(world: World) {
  Object.assign(depositoryOf(world, SHOP), { account: { userSts: '', popState: 0 }, cards: [], remittance: undefined })
}

/**
 * Changes the profile in place and takes the legal representative from the shop's own contact.
 */
function makeCompany(world: World) {
  const own = profile(world)
  Object.assign(own, {
    enterType: '1',
    companyName: `${own.storeName}有限公司`,
    legalRepresentativeName: own.contactName,
    legalRepresentativePhone: own.contactPhone,
    businessLicenseImage: 'register/yyzz.png',
  })
}

/**
 * Orders received while `world.isPast` are not billed by the event, since `seededLedger` itself
 * puts orders with a `receiveTime` on the seeded bills. Billing them here too could list them
 * twice.
 */
export default defineArea({
  records: { depositories: () => [], ledgers: () => [] },
  adds: { unitMembers: makeStaff },
  settings: { lcg_button: '1' },
  on: {
    'bank-confirmed': onBankConfirmed,
    'order-received': (world, order) => void (world.isPast || billOrder(world, order)),
  },
  knobs: {
    files: { about: 'Error that occurs when an exported file is saved or opened', choices: ['no-app', 'move-fails'] },
  },
  states: {
    'lcg-none': { about: 'The shop has no depository account', run: noAccount },
    'lcg-none-company': {
      about: 'The shop is a company without a depository account. It can choose among three types',
      run: (world) => [makeCompany, noAccount].forEach((step) => step(world)),
    },
    'lcg-enterprise': {
      about: 'An enterprise depository account with three authorised persons',
      run(world) {
        makeCompany(world)
        const depository = depositoryOf(world, SHOP)
        openAccount(world, depository, true, '0')
        Object.assign(depository.account, {
          ...{ authorizer1Nm: '叶春兰', authorizer1IdNum: '332528199003120042', authorizer1Mbl: '13757800216' },
          ...{ authorizer2Nm: '王守田', authorizer2IdNum: '332528197811050013', authorizer2Mbl: '13800138001' },
        })
      },
    },
    'lcg-other-bank': {
      about: 'The shop may withdraw to a card of another bank, and has over 1,000,000 yuan',
      // The main card comes first, so reversing a copy of the list makes the last card the main
      // one. The top-up of 1,200,000 yuan leaves room for an amount above 1,000,000, where
      // `feesOf` charges the higher cross-bank fee.
      run(world) {
        const depository = depositoryOf(world, SHOP)
        setCards(depository, [...depository.cards].reverse())
        depository.authStatus = 1
        addFlow(world, ledgerOf(world, SHOP), 2, cents(1_200_000), { withdrawState: 2 })
      },
    },
    'lcg-withdrawing': {
      about: 'A withdrawal is under audit, so the account cannot be edited',
      // Booking the flow directly skips the authorisation and balance checks of `withdraw`. The
      // fee on 30,000 cents is 180, so 298.20 yuan arrive.
      run: (world) =>
        addFlow(world, ledgerOf(world, SHOP), 3, -30_000, { ...feesOf(30_000), flowType: 4, withdrawState: 1 }),
    },
    'lcg-off': {
      about: 'Bills are confirmed without the depository check',
      run: (world) => void (world.settings.lcg_button = '0'),
    },
    'long-bill': {
      about: 'The bill to confirm has 500 orders',
      // Replaces the bill's lines instead of adding to them. `true` is also what `seededLedger`
      // passes for this bill.
      run(world) {
        const bill = billIn(ledgerOf(world, SHOP), 'billId', billId)
        bill.orders = archivedLines(bill, 500, true)
      },
    },
  },
  hooks: {
    lcg: {
      about: 'The bank decides on a shop’s depository account: userSts 6 refuses; 0 with popState 1 approves',
      fields: { storeId, userSts: '0', popState: '1' },
      // The values may arrive as text, but `popState` is kept as a number. A missing one becomes
      // 0, which is no approval.
      run(call) {
        const userSts = String(call.data.userSts)
        return Object.assign(depositoryOf(call.world, shopOf(call)).account, {
          userSts,
          popState: Number(call.data.popState ?? 0),
          rstMess: userSts === '6' ? '证件照片不清晰，请重新提交' : '审核通过',
        })
      },
    },
    bill: {
      about:
        'Moves a bill to its next state, or to the given one (5 refuses it, with a remark). Without a billId, issues a new bill',
      fields: { storeId, billId: String(billId), state: '', remark: '' },
      run(call) {
        const { world, data } = call
        const ledger = ledgerOf(world, shopOf(call))
        if (!data.billId) return issueBill(world, ledger, 3)
        const bill = billIn(ledger, 'billId', data.billId)
        // An empty `state` is passed as undefined, which lets `moveBill` choose the next state.
        // The test is made on text, so that a 0 still counts as a given state.
        moveBill(world, ledger, bill, String(data.state ?? '') ? Number(data.state) : undefined, data.remark)
        return bill
      },
    },
    'account-audit': {
      about: 'The platform approves a shop’s settlement accounts. With a reason it refuses them',
      fields: { storeId, reason: '' },
      run(call) {
        const { audit } = ledgerOf(call.world, shopOf(call))
        // Only accounts in state 1 can be decided, so a second run is refused, as is a shop
        // without changed accounts.
        if (audit?.state !== 1) refuse(255, '没有待审核的结算账号')
        Object.assign(audit, { state: call.data.reason ? 3 : 2, refuseReason: call.data.reason ?? '' })
        // Only an approval brings the changed accounts into use; after a refusal the profile keeps
        // its former ones.
        if (!call.data.reason) profile(call.world, shopOf(call)).billAccountList = audit.accounts
      },
    },
    'shop-withdrawal': {
      about:
        'The platform approves a shop’s withdrawal. With a reason it refuses. Any text in "expire" ends the authorisation instead',
      fields: { storeId, reason: '', expire: '' },
      run(call) {
        // `expire` takes precedence over `reason` and leaves the ledger alone. From then on
        // `withdraw` refuses new requests.
        if (call.data.expire) depositoryOf(call.world, shopOf(call)).authStatus = 3
        else auditWithdrawal(ledgerOf(call.world, shopOf(call)), call.data.reason)
      },
    },
  },
  openings: {
    '/seller_account/index/index': { ...seller, stored: () => ({ LCGUSERSTRS: '0' }) },
    '/seller_account/index/bill_detail': { ...seller, query: `id=${billId}&billSn=${billSn}` },
    '/seller_account/index/lcg_back_page': seller,
    '/seller_account/index/lcg_detail': {
      ...seller,
      stored(world) {
        const { account, remittance } = depositoryOf(world, SHOP)
        // Without a remittance the spread adds nothing, and `mbrCode` is the only field.
        return { LCG: account, REMITTANCE: { ...remittance, mbrCode: account.mbrCode } }
      },
    },
    '/seller_account/index/new_add_account': { ...seller, query: `storeId=${SHOP}` },
    '/seller_account/index/add_account': seller,
    '/seller_account/index/outputDo': seller,
    '/seller_account/index/outputDo_detail': { ...seller, query: (world) => `id=${ledgerOf(world, SHOP).flows[0].id}` },
    '/seller_enterprise/lists': union,
    '/seller_enterprise/add': union,
    '/seller_enterprise/detail': { ...union, query: `id=${makeStaff()[0].id}` },
  },
})
