/*
 * Keeps the state of each link between a member and a shop, and lets it change only along the
 * steps in `FROM`. `moveBinding` reads the current state, checks the step, replaces the row in
 * `world.storeBindings` and, for a decision by the shop, sends a notice. A pair of member and shop
 * without a row counts as unbound, which is how a first application gets in.
 */
import { refuse, sameId, timeText } from '../../core'
import type { World } from '../../world'
import { storeOf } from '../goods/find'
import { notify } from '../notice/notify'

export const BINDING = { applied: 1, refused: 2, bound: 3, unbound: 4, withdrawn: 5 } as const
type Step = keyof typeof BINDING

/**
 * Indexed by the numbers in `BINDING`, which start at 1, so the first entry is only a filler. Keep
 * both in the same order.
 */
export const BINDING_NAMES = ['', '申请中', '已拒绝', '已绑定', '已解绑', '已撤销']

/** For each state, the states from which it can be reached. */
const FROM: Record<Step, Step[]> = {
  applied: ['unbound', 'refused', 'withdrawn'],
  refused: ['applied'],
  bound: ['applied'],
  withdrawn: ['applied'],
  unbound: ['bound'],
}

/**
 * An undefined `memberId` matches no row, so a caller without a member gets no binding.
 */
export const bindingOf = (world: World, memberId: number | undefined, storeId: unknown) =>
  world.storeBindings.find((row) => row.memberId === memberId && sameId(row.storeId, storeId))

export const bindStateOf = (...whose: Parameters<typeof bindingOf>) => bindingOf(...whose)?.bindState ?? BINDING.unbound

/** Every change of a binding goes through here. Notifies the member of the shop's decision. */
export function moveBinding(world: World, memberId: number, shop: unknown, to: Step, remark = '') {
  const { storeId, storeName } = storeOf(world, shop) ?? refuse(255, '网店不存在')
  const state = bindStateOf(world, memberId, storeId)
  // Approving twice fails here: after the first time the state is `bound`, and `bound` can only be
  // reached from `applied`.
  if (!FROM[to].some((step) => BINDING[step] === state))
    refuse(255, `当前状态为${BINDING_NAMES[state]}，不能进行此操作`)
  // An existing row passes its id on, so someone who applies again after a refusal keeps the same
  // `bindId`.
  const bindId = bindingOf(world, memberId, storeId)?.bindId ?? world.newId()
  const binding = { bindId, memberId, storeId, bindState: BINDING[to], remark, createTime: timeText() }
  // Replaces the old row and puts the new one first, which keeps one row for each pair. The
  // earlier remark and time are lost with the old row.
  world.storeBindings = [binding, ...world.storeBindings.filter((row) => row.bindId !== bindId)]
  if (to === 'bound' || to === 'refused') {
    notify(world, memberId, {
      tplTypeCode: 'system_news',
      tplName: '绑定网店通知',
      msgContent: `${storeName}${to === 'bound' ? '通过' : '拒绝'}了您的绑定申请。${remark}`,
      link: { type: 'bind_store' },
    })
  }
  return binding
}
