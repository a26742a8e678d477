import { once } from '@/utils/once'

export const RECORDS = '/expackage/balance/outputList'

export const withdrawing = once('withdraw', '', {
  question: '上一笔提现的结果尚未确认，可能已经提交。请先查看「提现记录」，避免重复提现。',
  records: RECORDS,
})
