/*
 * Loads the rounds of a price negotiation, answers an offer in them and submits a new one. The
 * rounds are the shared state: the user's role and the suggested range are read from them, so both
 * depend on a finished load. Answering or submitting ends with a reload of the rounds, and
 * accepting an offer can lead on to the ordering page.
 */
import { computed, reactive } from 'vue'
import type { BargainRound } from '@/api/zozorazor/deals'
import { bargainList, bargainRespond, bargainSubmit } from '@/api/zozorazor/ly'
import { router, safeDecode, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, rowsOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { failsWith, tell } from '../shared/client'
import { fails, ofOrder, sendOnce, usableId } from '../shared/steps'
import { orderingOf } from './rules'

const [MEMBER, MATCHMAKER] = [1, 2]
export const LONGEST_REASON = 120

export function useBargain() {
  const page = usePage()
  const { query } = page
  const itemId = usableId(query.bizId)
  // With only an orderId the rounds still load, but itemId stays falsy, which keeps mayOrder
  // false.
  const bizId = itemId || usableId(query.orderId)
  const rounds = useLoad(() => rowsOf(bargainList(ofOrder(bizId))), { report: failsWith('议价记录加载失败', null) })
  const firstWith = (field: keyof BargainRound) => rounds.data?.find((round) => round[field] != null)
  // Any value but MATCHMAKER counts as a member, and so do rounds that have not loaded yet.
  const myRole = () => (firstWith('myRole')?.myRole === MATCHMAKER ? MATCHMAKER : MEMBER)
  /** Whether the user can place an order: only members can, and only for a match (匹配项) that has none yet. */
  const mayOrder = computed(() => !!itemId && !query.orderNo && myRole() !== MATCHMAKER)

  function order(round: BargainRound) {
    // The round's own matchmaker wins over the query, and another round's is the last resort.
    const mmId = round.mmId || usableId(query.mmId) || firstWith('mmId')?.mmId
    if (mmId) router.navigate(orderingOf(itemId, mmId, round))
    else void tell('暂无法下单', '未识别到承接红娘，请先在「红娘服务」中选择红娘并等待其报价。')
  }

  const respond = useSubmit(
    async (round: BargainRound, accept: 0 | 1) => {
      const reason = accept ? '' : `${myRole() === MEMBER ? '用户' : '红娘'}拒绝该报价`
      const answered = await dataOf(bargainRespond({ roundId: round.roundId, accept, reason }), null)
      if (accept) toast('已接受报价', { icon: 'success' })
      else toast('已拒绝')
      // The half second leaves the toast visible, and isTop stops the jump if the user has opened
      // another page meanwhile. Fields of the response override those of the round.
      if (accept && mayOrder.value) page.timeout(() => page.isTop && order({ ...round, ...answered }), 500)
      await rounds.reload()
    },
    { report: fails('操作失败') },
  )

  const form = reactive({ amount: query.amount ?? '', reason: safeDecode(query.reason ?? '').slice(0, LONGEST_REASON) })
  const ownOffers = () => rounds.data?.filter(({ proposerRole }) => proposerRole === myRole()).length
  // Changes with each new or answered offer. A new offer ends the open one, so the page must be up to date first.
  const standing = () => rounds.data?.map(({ roundId, roundStatus }) => `${roundId}:${roundStatus}`).join() || undefined
  const offer = useSubmit(
    async () => {
      const quoteAmt = Number(form.amount)
      // Written as a negation so that NaN is refused too, along with 0 and an empty field.
      if (!(quoteAmt > 0)) return toast('请输入期望价格')
      const sent = { ...ofOrder(bizId), quoteAmt, reason: form.reason }
      // Reads the role when called, not when built, because sendOnce may load the rounds first.
      const submit = () => bargainSubmit({ ...sent, proposerRole: myRole() })
      await sendOnce('ly_bargain', bizId, submit, rounds, ownOffers, standing)
      toast('议价已提交', { icon: 'success' })
      Object.assign(form, { amount: '', reason: '' })
      await rounds.reload()
    },
    { report: fails('议价提交失败') },
  )

  return {
    rounds,
    range: computed(() => firstWith('suggestMin')),
    mayOffer: !query.orderNo,
    mayOrder,
    order,
    respond,
    form,
    offer,
  }
}
