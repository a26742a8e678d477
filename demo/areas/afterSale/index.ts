/*
 * Registers the after-sale area with its empty record list, a state that fills it, a hook to move
 * a case on, and the queries with which its pages open. The queries read ids from the world, so
 * the pages open on records that exist.
 */
import { defineArea } from '../../area'
import { refuse } from '../../core'
import type { World } from '../../world'
import { OWNER } from '../account/seed'
import { order } from '../order/seed'
import { isOpen } from './money'
import { makeCases } from './seed'
import { caseAmong, currentCases, orderOfCase, play, plays, type Play } from './steps'

/**
 * Uses the second line of one of the owner's orders in state 30 with several lines, and adds such
 * an order if there is none. The query therefore needs no prepared state.
 */
function ofLine(world: World) {
  const isSent = ({ memberId, orderState, lines }: World['orders'][number]) =>
    memberId === OWNER && orderState === 30 && lines.length > 1
  const { orderSn, lines } = world.orders.find(isSent) ?? order(world, ['散养土鸡蛋', '咸鸭蛋'], 40, 30)
  return `orderSn=${orderSn}&orderProductId=${lines[1].orderProductId}&orderListLen=${lines.length}`
}

/**
 * Prefers a return in the wanted state and falls back to the owner's first return, so the page
 * still opens after the cases have moved on.
 */
const ofCase = (state: number) => ({
  state: 'after-sales',
  query(world: World) {
    const own = world.afterSales.filter((one) => one.afsType === 1 && orderOfCase(world, one).memberId === OWNER)
    return `afsSn=${(own.find((one) => one.state === state) ?? own[0]).afsSn}`
  },
})

export default defineArea({
  records: { afterSales: () => [] },
  states: { 'after-sales': { about: 'After-sale cases in every state and of every kind', run: makeCases } },
  hooks: {
    'after-sale': {
      about: `Takes a step in an after-sale case, by default in the newest open one. "step" is one of ${Object.keys(plays).join(', ')}`,
      fields: { afsSn: '', step: 'agree' },
      run({ world, data }) {
        // This applies due deadlines first, so the step meets the case in its current state and
        // may be refused.
        const cases = currentCases(world)
        const one = caseAmong(cases, data.afsSn || cases.filter(isOpen).at(-1)?.afsSn)
        // Checks the name before the cast below, which tests nothing at runtime.
        if (!Object.keys(plays).includes(data.step)) refuse(255, '没有这一步')
        play(world, one, data.step as Play)
        return { afsSn: one.afsSn, state: one.state }
      },
    },
  },
  openings: {
    '/expackage/order/selectService': { query: ofLine },
    '/expackage/order/applyRefund': { query: (world) => `${ofLine(world)}&sourceType=selecTService&serviceType=1` },
    '/expackage/order/batchSel': { query: (world) => `${ofLine(world)}&isEdit=true&batchGoods=[]` },
    '/expackage/order/returnAndRefundList': { state: 'after-sales' },
    '/expackage/order/refundDetail': ofCase(201),
    '/expackage/order/progressDetail': ofCase(300),
    '/expackage/order/logisticsBill': ofCase(201),
    '/expackage/order/logisticsCompany': {},
  },
})
