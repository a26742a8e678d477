import type { AuthorInfo } from '@/api/video/front/author'

export const permission = { NONE: 0, APPLIED: 1, GIVEN: 2, REFUSED: 3, WITHDRAWN: 4 }
export const ANCHOR_ROLE = 2

/** Why an author may not release works. With `applies`, the dialog offers to apply for the permission. */
export interface Hindrance {
  applies?: boolean
  text: string
}

type Texts = Record<'state' | 'remark' | 'forbidReason', string>

const UNDER_REVIEW = '审核中，请耐心等待'
const APPLY = '是否立即申请发布权限'

/** Texts of the dialogs that the header's tip and the release button open, by permission state. */
const STEPS: Record<number, { applies?: boolean } & Record<'tip' | 'button', (texts: Texts) => string>> = {
  [permission.NONE]: { applies: true, tip: () => APPLY, button: () => APPLY },
  [permission.APPLIED]: { tip: () => UNDER_REVIEW, button: () => UNDER_REVIEW },
  [permission.REFUSED]: {
    applies: true,
    tip: ({ state, remark }) => `${state}：${remark}`,
    button: ({ remark }) => remark,
  },
  [permission.WITHDRAWN]: {
    tip: ({ state, remark, forbidReason }) => `${state}：${remark || forbidReason}`,
    button: ({ remark, forbidReason }) => remark || forbidReason,
  },
}

export function hindranceOf(
  author: AuthorInfo,
  at: 'tip' | 'button',
  state = author.permissionState,
): Hindrance | undefined {
  const step = STEPS[Number(state)]
  if (!step) return undefined
  const [remark, forbidReason] = [author.remark ?? '', author.forbidReason ?? '']
  if (!step.applies && remark && forbidReason) return { text: `禁止发布：${remark},${forbidReason}` }
  return { applies: step.applies, text: step[at]({ state: author.permissionStateValue ?? '', remark, forbidReason }) }
}

/** Returns the tips for the author's own header. An anchor who may not go live also gets the "withdrawn" tip. */
export function tipsOf(author: AuthorInfo) {
  const isGrounded = author.roleType === ANCHOR_ROLE && author.liveState === 0
  const states = new Set([author.permissionState, ...(isGrounded ? [permission.WITHDRAWN] : [])])
  return [...states].flatMap((state) => {
    const hindrance = hindranceOf(author, 'tip', state)
    const label = `${author.permissionStateValue ?? ''}${state === permission.WITHDRAWN ? '' : '>'}`
    return hindrance ? [{ ...hindrance, label }] : []
  })
}
