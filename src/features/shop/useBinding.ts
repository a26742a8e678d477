/*
 * Runs the binding page of one shop: loads the binding record, asks for an SMS code and submits
 * the step that the query's `type` selects. `submit` finds the step through `mode.does`, so the
 * keys of `steps` must match the values of `BindMode`. The steps that change a binding go through
 * `take`, which handles lost responses, and then leave the page.
 */
import { computed, ref } from 'vue'
import { storeDetail } from '@/api/seller/front/store'
import { videoAuthorDetail } from '@/api/video/front/author'
import {
  videoStoreBindStore,
  videoStoreCancelBindStore,
  videoStoreGetSmsCode,
  videoStoreGetSmsCodeForUnBindStore,
  videoStoreUnbindStore,
} from '@/api/video/front/store'
import { useSmsCode } from '@/features/login/useSmsCode'
import { router, safeDecode, usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { useStore } from '@/store'
import { mobileMessage, passes } from '@/utils/checks'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { accepted, dataOf, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { BIND_MODES, BINDINGS, bindPage, bindState, FROM_SHOP, STATE } from './binding'

const SHOP = '/standard/store/shopHomePage'
const LEAVE_MS = 1500

/** Lets a video author bind a shop (绑定网店) or undo this. The query's `type` chooses the step. */
export function useBinding() {
  const page = usePage()
  const store = useStore()
  const { type = '', storeId, fromPage = FROM_SHOP } = page.requireQuery('storeId')
  const mode = BIND_MODES[type]

  const detail = useLoad(
    () =>
      dataOf(videoAuthorDetail({ memberId: store.userCenterData.memberId ?? store.userInfo.memberId, storeId }), null),
    { immediate: !!type },
  )
  // Loaded at once just for 'bind'. Other types take the shop's name from the binding record in
  // `detail`.
  const shop = useLoad(() => dataOf(storeDetail({ storeId })), { immediate: type === 'bind' })
  // If the page can submit a step, the name comes from the backend: the link might name another shop.
  const storeName = computed(
    () => (type ? (shop.data ?? detail.data)?.storeName : safeDecode(page.query.storeName)) ?? '',
  )
  // The number on the binding record is used when the user centre has none, so it can appear after
  // `detail` has loaded.
  const mobile = computed(() => store.userCenterData.memberMobile || detail.data?.telphone || '')
  const smsCode = ref('')
  const applicant = () => ({ storeId, mobile: mobile.value })

  const { left, send } = useSmsCode(() =>
    type === 'bind' ? videoStoreGetSmsCode(applicant()) : videoStoreGetSmsCodeForUnBindStore({ mobile: mobile.value }),
  )

  const isFilled = computed(() => !!mobile.value && !!smsCode.value)
  const withCode = () => ({ ...applicant(), smsCode: smsCode.value })
  const confirms = (content: string) => modal({ title: '提示', content })

  /** Submits a step. After a lost response, a reloaded record in a `reached` state shows that the step has arrived. */
  async function take(step: () => Promise<Answer>, ...reached: number[]) {
    // The type and the shop identify a submit, so a step for another shop does not count as its
    // repeat.
    const sending = duplicateGuard(`bindStore_${type}`, storeId, {
      records: BINDINGS,
      async arrived() {
        await detail.reload()
        // A failed reload says nothing about the step, so it is passed on as an error rather than
        // answered with false.
        if (detail.failed) throw detail.failure
        // Without a record this is NaN, which matches no state.
        return reached.includes(Number(detail.data?.videoBindState))
      },
    })
    const answer = await sending.send(() => accepted(step()))
    // If `send` gives no answer, the name of the reloaded state stands in for the message, such as
    // 已绑定 for state 3.
    toast(answer ? answer.msg : bindState(detail.data?.videoBindState).text)
  }

  function showList() {
    // An empty code makes `submit` refuse until a new one is entered.
    smsCode.value = ''
    return page.leave(BINDINGS, 0)
  }

  const steps = {
    async apply() {
      // The shop may have approved the application by the time of the reload, so `bound` also
      // proves its arrival.
      await take(() => videoStoreBindStore(withCode()), STATE.applied, STATE.bound)
      return showList()
    },

    async unbind() {
      if (!(await confirms('当前操作是解绑网店状态，请再次确认是否取消绑定？\n 注意：解绑后不可恢复！'))) return
      await take(() => videoStoreUnbindStore(withCode()), STATE.unbound)
      return showList()
    },

    async cancel() {
      if (!(await confirms('请确认是否取消绑定网店申请？'))) return
      await take(() => videoStoreCancelBindStore(applicant()), STATE.withdrawn)
      // `fromPage` may come from the query as text, hence the conversion: '1' equals `FROM_SHOP`.
      if (Number(fromPage) !== FROM_SHOP) return page.leave(BINDINGS, LEAVE_MS)
      const { below } = router
      // Only the same shop directly below will do; otherwise the page leaves for that shop's
      // address.
      const isBelow = below?.path === SHOP && below.query.vid === storeId
      return page.leave(isBelow ? undefined : { path: SHOP, query: { vid: storeId } }, LEAVE_MS)
    },

    // `type` and `mode` are read once at setup, so applying again needs a new page with type
    // 'bind'.
    again: () => void router.redirect(bindPage(storeId, storeName.value, 'bind')),
  }

  return {
    type,
    mode,
    storeName,
    detail,
    mobile,
    smsCode,
    left,
    isFilled,
    // While `left` counts down, no further code is requested.
    askCode: () => !left.value && passes(mobileMessage(mobile.value)) && send(),
    submit: useSubmit(
      async () => mode && passes(mode.tip && !isFilled.value && '输入短信验证码') && steps[mode.does](),
    ),
  }
}
