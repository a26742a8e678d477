/*
 * Supplies the pages for unit members with their filter fields, form check, unbind dialog and the
 * last step of a submit. That last step shows the answer, leaves the page and resets the list
 * underneath.
 */
import type { UnitMemberFilter, UnitMemberForm } from '@/api/member/seller/bindMember'
import type { FilterField, FilterForm } from '@/components/lists/filters'
import { router, usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { firstMessage, isBlank, mobileMessage } from '@/utils/checks'
import { accepted, type Answer } from '@/utils/request'

const LEAVE_MS = 800
export const UNBOUND_MS = 2000

export const UNIT_FILTER: FilterField<UnitMemberFilter>[] = [
  { label: '真实姓名', key: 'trueName' },
  { label: '手机号', key: 'mobile' },
  { label: '用户账号', key: 'memberName' },
  { label: '单位职务', key: 'duties' },
  {
    label: '状态',
    key: 'registerState',
    options: [
      { label: '全部', value: '-1' },
      { label: '已注册', value: '1' },
      { label: '未注册', value: '0' },
    ],
  },
]

/** Returns the initial filter. */
export const anyState = (): FilterForm => ({ registerState: '-1' })

/**
 * The order matters: with all fields empty, the name is the first one reported.
 */
export const memberMessage = ({ trueName, mobile, duties }: UnitMemberForm) =>
  firstMessage(
    isBlank(trueName) && '请输入真实姓名',
    isBlank(mobile) && '请输入手机号',
    mobileMessage(mobile),
    isBlank(duties) && '请输入单位职位',
  )

export const askUnbind = (what: string, about?: string) =>
  modal({
    title: '温馨提示',
    about,
    content: `您当前的操作是${what}，解绑后无法撤销，请再次确认是否解绑单位会员？`,
    confirmColor: 'var(--brand)',
  })

/** Returns a function that ends a submit and leaves the page. The list below then clears its filter, unless `edits`. */
export function useRollChange() {
  const page = usePage()
  return async (call: Promise<Answer>, { edits = false, duration = undefined as number | undefined } = {}) => {
    // Read before the leave starts, while the list is still the page below this one.
    const list = router.below
    // If `accepted` rejects, nothing below runs: the page stays and the list keeps its filter.
    toast((await accepted(call)).msg, { duration })
    // Not awaited here, so the list can reload during the delay instead of after it.
    const leaving = page.leave(undefined, LEAVE_MS)
    if (!edits) list?.exposed.resetSearch?.()
    return leaving
  }
}
