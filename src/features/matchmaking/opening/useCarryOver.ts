import { computed, ref } from 'vue'
import { memberMemberInfo } from '@/api/member/front/member'
import { inheritPreview } from '@/api/zozorazor/ly'
import type { CarriedField, InheritPreview } from '@/api/zozorazor/records'
import { router, usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { useLoad } from '@/utils/load'
import { dataOf, Refusal, sayNothing } from '@/utils/request'
import { failsWith, genRequestId, OFFLINE, WORKBENCH } from '../shared/client'
import { stored } from '../shared/stored'
import { ACTIVATION, activationTarget } from './handOver'
import { adoptionsOf, fullAddress, isAdopted, isOffered } from './rules'

const FAILED = '继承信息加载失败'

export function useCarryOver() {
  const page = usePage()
  const fields = ref<CarriedField[]>([])
  const redirecting = ref(false)

  async function completeAddress() {
    const region = fields.value.find(({ fieldCode }) => fieldCode === 'region')
    if (!region) return
    region.fieldName = '会员地址'
    if (/[省市]/.test(region.sourceValue ?? '')) return
    const sourceValue = fullAddress((await dataOf(memberMemberInfo())).address)
    if (sourceValue) Object.assign(region, { sourceValue, selectable: true })
  }

  const preview = useLoad((): Promise<InheritPreview> => dataOf(inheritPreview(), {}), {
    report: failsWith(FAILED, null),
    renews: true,
    fill(answered) {
      fields.value = (answered.fields ?? []).map((field) => ({ ...field }))
      completeAddress().catch(sayNothing)
    },
    onLoad(answered) {
      if (!answered.alreadyRegistered) return
      page.later(0, () => {
        toast('已开通vu账号')
        // If the registration page is below, go back to it: it opens the workbench itself.
        page.leave(
          () => (router.below?.path === '/ly/register/index' ? router.back() : router.redirect(WORKBENCH)),
          600,
        )
      })
    },
  })

  page.on('show', () => {
    // If the draft is gone, the account was opened meanwhile. The preview's `onLoad` then closes this page.
    if (redirecting.value && !stored.inheritDraft.get()) void preview.reload({ keep: false })
    redirecting.value = false
  })

  // The user left without opening an account: forget the page that should have opened afterwards.
  page.on('back', () => [stored.afterActivate, stored.afterActivateBack].forEach((note) => note.remove()))

  const offered = computed(() => fields.value.filter(isOffered).length)

  function selectAll() {
    if (offered.value) for (const field of fields.value) field.adoptFlag = isOffered(field) ? 1 : 2
  }

  function confirm() {
    if (redirecting.value) return
    stored.inheritDraft.set({
      idempotentKey: genRequestId(ACTIVATION, activationTarget(), adoptionsOf(fields.value)),
      fields: adoptionsOf(fields.value),
      agreementVersions: preview.data?.agreementVersions ?? {},
    })
    redirecting.value = !!router.navigate('/ly/agreement/index?mode=inherit')
    if (!redirecting.value) toast('协议页面打开失败')
  }

  return {
    preview,
    fields,
    offered,
    adopted: computed(() => fields.value.filter(isAdopted).length),
    loadError: computed(() => (preview.failure instanceof Refusal ? preview.failure.message || FAILED : OFFLINE)),
    redirecting,
    selectAll,
    confirm,
  }
}
