/*
 * Lists what a copy of the member's data contains, and handles the request for such a copy. The
 * list draws on four separate loads that fail silently, so one failure leaves the other rows
 * intact. A request checks the form, goes through a guard against duplicates, and is then added to
 * a short log kept in `stored`.
 */
import { computed, reactive, shallowRef } from 'vue'
import { memberRights, myDataDownload, orderMine, privacy, profileDetail } from '@/api/zozorazor/ly'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, ofSameMember, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { failsWith, tell } from '../shared/client'
import { stored } from '../shared/stored'
import { fmtDate, isMobile, isSmsCode } from '../shared/texts'

const UNKNOWN = '—'
const KEPT_LOGS = 10

/** Returns the contents of the data copy, as rows of name, description, and state or count. */
export function useDataCounts() {
  const read = <Data>(load: () => Promise<Data>) => useLoad(load, { report: sayNothing })
  const profile = read(() => dataOf(profileDetail()))
  // Keeps only the names of the settings. An empty list therefore means that none is set, shown as
  // "默认", while missing data shows a dash.
  const choices = read(async () => Object.keys(await dataOf(privacy(), {})))
  const rights = read(() => rowsOf(memberRights()))
  const orders = read(() => rowsOf(orderMine({ pageSize: 50, current: 1 })))
  // An empty list gives "0 条". The dash is for rows that have not loaded or failed to load.
  const counted = (rows?: unknown[]) => (rows ? `${rows.length} 条` : UNKNOWN)

  return computed(() => {
    const filled = profile.data?.profileStatus === undefined ? UNKNOWN : '已填写'
    // Only an explicit `false` counts as not set. If the profile is loaded but lacks the field,
    // the row says "已设置".
    const wishes = !profile.data ? UNKNOWN : profile.data.mateReqSaved === false ? '未设置' : '已设置'
    const visibility = !choices.data ? UNKNOWN : choices.data.length ? '已设置' : '默认'
    return [
      ['基本资料', '姓名脱敏、身高体重、学历、职业、婚况、自我介绍', filled],
      ['择偶要求', '年龄区间、区域偏好、各维度重要程度', wishes],
      ['隐私设置', '手机号、微信、相册、收入、地址的可见范围', visibility],
      ['会员权益', '套餐名称、有效期、剩余人次/额度', counted(rights.data)],
      ['订单记录', '委托订单、会员订单、支付与退款记录', counted(orders.data)],
      ['操作日志', '登录、资料修改、授权与导出记录', '近 90 天'],
    ]
  })
}

export function useDataCopy() {
  // `String` turns a number into text, because the input and the check work with text.
  const form = reactive({ mobile: String(stored.user.get()?.mobile ?? ''), smsCode: '', format: 'pdf' })
  const logs = shallowRef(stored.exportLogs.get() ?? [])
  const request = duplicateGuard('ly_data_copy', '', {
    question: '上次申请的结果尚未确认，可能已经受理。请先查看短信，避免重复申请。',
  })

  const apply = useSubmit(
    async () => {
      if (!isMobile(form.mobile) || !isSmsCode(form.smsCode)) return toast('请填写手机号与验证码')
      // A copy, so that edits to the form during the request change neither what is sent nor the
      // format named in the log and the message.
      const sent = { ...form }
      await ofSameMember(request.send(() => accepted(myDataDownload(sent))))
      const format = sent.format.toUpperCase()
      // Puts the new entry first and drops the oldest beyond ten. The array is replaced, not
      // changed in place, because a `shallowRef` notices only a new value.
      logs.value = [{ time: fmtDate(Date.now()), desc: `申请资料副本（${format}）` }, ...logs.value].slice(0, KEPT_LOGS)
      stored.exportLogs.set(logs.value)
      // Not awaited, so the submission ends while the message is still open.
      void tell('申请已受理', `资料副本正在生成（${format}），完成后将通过短信下发签名下载链接，30 分钟内有效。`)
    },
    { report: failsWith('申请失败，请稍后重试') },
  )

  return { form, logs, apply }
}
