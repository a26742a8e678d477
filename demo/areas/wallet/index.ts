/*
 * Ties the wallet together by handing defineArea its record makers, settings, payment handler,
 * demonstration states, hooks and the pages that can be opened. The makers depend on each other:
 * makeBalanceLogs reads the recharges and withdrawals, and makePacketFlows reads the red packets,
 * so those lists must exist when they run. A settled payment enters through creditRecharge, while
 * the hooks stand in for outside events, such as a reviewed withdrawal or a gift of coins.
 */
import { defineArea } from '../../area'
import { refuse, type Call } from '../../core'
import { seededMember } from '../account/seed'
import { productOf } from '../goods/find'
import { memberByMobile } from '../login/signIn'
import { makeAccounts, makeBalanceLogs, makeRecharges, makeWithdrawals } from './moneySeed'
import { CASH, COIN, GOODS, grantPacket } from './packets'
import { creditRecharge } from './recharge'
import { givePackets, makePacketFlows, makePackets } from './seed'
import type { World } from '../../world'
import { review, transferNotice, withdrawalRow } from './withdrawal'

const VIRTUAL = '13800138017'
const WITH_ACCOUNTS = '13800138003'
/**
 * Takes the world as an argument because recharge numbers are generated with it. The list is
 * newest first, so find picks the member's newest recharge in the given state.
 */
const resultOf = (payState: number) => (world: World) =>
  `total_amount=100.00&method=alipay&timestamp=2026-05-08 10:24:36&trade_no=2026050822001401&order_sn=${
    world.recharges.find((one) => one.memberId === world.members[0].memberId && one.payState === payState)?.rechargeSn
  }`

/**
 * Bad input is refused before anything is stored. The seconds become hours for grantPacket: 900
 * gives 0.25, and an empty, zero or unreadable value falls back to 86400, which is 24 hours.
 */
function grant({ world, data }: Call) {
  const { memberId } = memberByMobile(world, data.mobile ?? '13800138000') ?? refuse(255, '会员不存在')
  const amount = Number(data.amount) > 0 ? Number(data.amount) : refuse(255, '金额不正确')
  const hours = (Number(data.seconds) || 86_400) / 3600
  if ((data.kind ?? 'coin') === 'coin')
    return grantPacket(
      world,
      { memberId, redPacketType: COIN, title: '赶墟日墟币', fairName: '古市赶墟日', amount },
      hours,
    )
  // The || matters here, because the form's productId defaults to an empty string, which ?? would
  // let through. An empty field therefore means the default product of the first goods.
  const { goods, product } =
    productOf(world, data.productId || world.goods[0].defaultProductId) ?? refuse(255, '商品不存在')
  // A kind other than "coin" or "goods" ends up as a cash packet. Both kinds carry the product's
  // id and shop, and each grant gets an activity id of its own.
  const won = { memberId, amount, activityId: world.newId(), storeId: goods.storeId, productId: product.productId }
  return grantPacket(world, { ...won, redPacketType: data.kind === 'goods' ? GOODS : CASH, title: '探店红包' }, hours)
}

/**
 * The settings are strings: the switches are compared with '1', and the limits and fees go through
 * Number. The two fees are percentages.
 */
export default defineArea({
  records: {
    redPackets: makePackets,
    packetFlows: makePacketFlows,
    balanceLogs: makeBalanceLogs,
    recharges: makeRecharges,
    cashAccounts: makeAccounts,
    withdrawals: makeWithdrawals,
  },
  adds: { members: () => [seededMember(1701, VIRTUAL, '村里代办', 'man-sand', { isVirtually: 1 })] },
  settings: {
    recharge_is_enable: '1',
    withdraw_wxpay_is_enable: '1',
    withdraw_alipay_is_enable: '1',
    min_withdraw_amount: '10',
    max_withdraw_amount: '2000',
    withdraw_alipay_fee: '0.6',
    withdraw_wx_fee: '1',
    member_withdraw_tip: '1. 提现申请将在1至3个工作日内审核。\n2. 提现到微信，审核通过后需在24小时内确认收款。',
  },
  on: { 'payment-settled': creditRecharge },
  accounts: [
    { mobile: WITH_ACCOUNTS, about: 'Has bound Alipay and WeChat for withdrawals' },
    { mobile: VIRTUAL, about: 'A virtual member, who cannot withdraw money' },
  ],
  states: {
    'red-packets': {
      about: 'The member has red packets of every kind',
      run: givePackets,
    },
    'no-money': {
      about: 'The balance is empty',
      // The void discards the assigned 0, so run returns nothing.
      run: ({ members }) => void (members[0].balance = 0),
    },
  },
  hooks: {
    withdrawal: {
      about: 'The platform approves a withdrawal. With a failReason it refuses. Without a cashSn, the newest is meant',
      fields: { cashSn: '', failReason: '' },
      run({ world, data }) {
        // With the list newest first, the first row in state 1 is the newest one under review. A
        // row chosen by cashSn may be in another state, and review then refuses it.
        const found = world.withdrawals.find((one) => (data.cashSn ? one.cashSn === data.cashSn : one.state === 1))
        const withdrawal = found ?? refuse(255, '没有这笔提现')
        review(world, withdrawal, data.failReason)
        return withdrawalRow(withdrawal)
      },
    },
    'transfer-notice': {
      about: 'WeChat reports that the member has accepted a withdrawal',
      fields: { packageInfo: '' },
      // The text must equal the packageInfo that transferOf gave out for the withdrawal, so the
      // empty default matches none and is refused.
      run: ({ world, data }) => transferNotice(world, data.packageInfo),
    },
    grant: {
      about:
        'Gives a member a platform "coin", or a red packet: "cash" for the shop of productId, or "goods" for the product itself',
      fields: { mobile: '13800138000', kind: 'coin', amount: '5', seconds: '86400', productId: '' },
      run: grant,
    },
  },
  openings: {
    '/expackage/balance/balance': {},
    '/expackage/balance/bank_list': {},
    '/expackage/balance/list': {},
    '/expackage/balance/account': { as: WITH_ACCOUNTS },
    '/expackage/balance/add': { query: 'type=ALIPAY' },
    '/expackage/balance/outputDo': {
      as: WITH_ACCOUNTS,
      query: 'withdraw_wxpay_is_enable=1&withdraw_alipay_is_enable=1',
      stored: () => ({ MEMBER_BALANCE: { balanceAvailable: '200.00', rechargeSum: '200.00', isPayPassword: 1 } }),
    },
    '/expackage/balance/outputList': {},
    '/expackage/balance/outputInfo': { query: 'cashId=854' },
    '/expackage/recharge/recharge': { query: 'balance=5300&payMethodType=rechargeBalance' },
    '/expackage/recharge/list': {},
    '/expackage/recharge/detail': { query: 'rechargeId=822' },
    '/expackage/recharge/success': { query: resultOf(2) },
    '/expackage/recharge/fail': { query: resultOf(1) },
    '/coin/myCoin': {},
    '/coin/myCoinDetail': {},
    '/coin/coinStoreList': { as: '13800138001' },
    '/scoutingRedPacket/myScoutingRedPacket': {},
    '/scoutingRedPacket/myStoreScoutingRedPacket': { query: 'storeId=102' },
    '/redPacket/myRedPacketDetail': {},
  },
})
