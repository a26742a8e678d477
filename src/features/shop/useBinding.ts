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
import { router, usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { useStore } from '@/store'
import { mobileMessage, passes } from '@/utils/checks'
import { useLoad } from '@/utils/load'
import { once } from '@/utils/once'
import { accepted, dataOf, isOutcomeUnknown, type Answer } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { BIND_MODES, BINDINGS, bindPage, bindState, FROM_SHOP, STATE } from './binding'

const SHOP = '/standard/store/shopHomePage'
const LEAVE_MS = 1500

/** One step of an author's binding to a shop: the one that the page was opened for. */
export function useBinding() {
  const page = usePage()
  const store = useStore()
  const { type = '', storeId, fromPage = FROM_SHOP } = page.queryWith('storeId')
  const mode = BIND_MODES[type]

  const detail = useLoad(
    () => dataOf(videoAuthorDetail({ memberId: store.userCenterData.memberId ?? store.userInfo.memberId, storeId })),
    { immediate: !!type },
  )
  // Not the link's word for it: the shop that is bound is the one that is named.
  const shop = useLoad(() => dataOf(storeDetail({ storeId })))
  const storeName = computed(() => shop.data?.storeName ?? '')
  const mobile = computed(() => store.userCenterData.memberMobile || detail.data?.telphone || '')
  const smsCode = ref('')
  const applicant = () => ({ storeId, mobile: mobile.value })

  const { left, send } = useSmsCode(() =>
    type === 'bind' ? videoStoreGetSmsCode(applicant()) : videoStoreGetSmsCodeForUnBindStore({ mobile: mobile.value }),
  )

  const isFilled = computed(() => !!mobile.value && !!smsCode.value)
  const withCode = () => ({ ...applicant(), smsCode: smsCode.value })
  const confirms = (content: string) => modal({ title: '提示', content })

  let isUnsure = false
  /** Sends a step, and tells its outcome. Without an answer the renewed record may show that the step was taken. */
  async function take(answer: Promise<Answer>, ...reached: number[]) {
    try {
      toast((await answer).msg)
    } catch (failure) {
      isUnsure ||= isOutcomeUnknown(failure)
      if (isUnsure) await detail.reload()
      const state = Number(detail.data?.videoBindState)
      if (!isUnsure || detail.failed || !reached.includes(state)) throw failure
      toast(bindState(state).text)
    }
  }

  async function showList(answer: Promise<Answer>, ...reached: number[]) {
    await take(answer, ...reached)
    application.forget()
    smsCode.value = ''
    return page.leave(BINDINGS, 0)
  }

  const application = once('bindStore', storeId, { records: BINDINGS })

  const steps = {
    apply: () =>
      showList(
        application.send(() => accepted(videoStoreBindStore(withCode()))),
        STATE.applied,
        STATE.bound,
      ),

    async unbind() {
      if (await confirms('当前操作是解绑网店状态，请再次确认是否取消绑定？\n 注意：解绑后不可恢复！'))
        return showList(accepted(videoStoreUnbindStore(withCode())), STATE.unbound)
    },

    async cancel() {
      if (!(await confirms('请确认是否取消绑定网店申请？'))) return
      await take(accepted(videoStoreCancelBindStore(applicant())), STATE.withdrawn)
      if (Number(fromPage) !== FROM_SHOP) return page.leave(BINDINGS, LEAVE_MS)
      const { below } = router
      const isBelow = below?.path === SHOP && below.query.vid === storeId
      return page.leave(isBelow ? undefined : { path: SHOP, query: { vid: storeId } }, LEAVE_MS)
    },

    again: () =>
      void router.redirect(
        bindPage(detail.data?.storeId ?? storeId, detail.data?.storeName ?? storeName.value, 'bind'),
      ),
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
    askCode: () => !left.value && passes(mobileMessage(mobile.value)) && send(),
    submit: useSubmit(
      async () => mode && passes(mode.tip && !isFilled.value && '输入短信验证码') && steps[mode.does](),
    ),
  }
}
