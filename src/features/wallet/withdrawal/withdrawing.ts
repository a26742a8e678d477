import { cashLogList } from '@/api/member/front/memberCash'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { rowsOf } from '@/utils/request'

export const RECORDS = '/expackage/balance/outputList'
/** Withdrawals under way, paid and failed. The backend has a list for each state. */
const STATES = [1, 2, 3]

async function newestTimes() {
  const lists = await Promise.all(STATES.map((state) => rowsOf(cashLogList({ current: 1, pageSize: 10, state }))))
  return lists.flat().map(({ applyTime }) => applyTime)
}

export const withdrawing = () =>
  duplicateGuard('withdraw', '', {
    newest: newestTimes,
    question: '上一笔提现的结果尚未确认，可能已经提交。请先查看「提现记录」，避免重复提现。',
    records: RECORDS,
  })
