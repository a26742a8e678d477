/*
 * Holds the form for releasing a new work or editing an existing one, decided by whether the query
 * has a video_id. An edit first loads the work into the draft, while a new work starts empty or
 * from what the page kept. The chosen goods live in the draft and in storage, from where the page
 * for choosing goods reads them. Submitting checks the draft, converts it and sends it, and closes
 * the page only after the backend has accepted it.
 */
import { computed, reactive, toRef } from 'vue'
import {
  videoDetail,
  videoEditVideo,
  videoLabelList,
  videoReleaseVideo,
  type VideoGoods,
} from '@/api/video/front/video'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { useLoad } from '@/utils/load'
import { accepted, dataOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { filingOf } from '../actions'
import { worksSettings } from '../settings'
import { workType } from '../wall'
import { draftOf, isFilledIn, lackOf, newDraft, SEL_GOODS, workRelease } from './draft'

/** Provides the form of a new or edited work. `leave` closes the page after the release. */
export function useRelease(type: number, leave: () => 'leaving') {
  const page = usePage()
  const { video_id: videoId = '', roleType } = page.query
  const draft = reactive(newDraft(type))
  // Goods left over from an earlier form would otherwise be preselected. A restored page keeps
  // them, since they belong to its own draft.
  if (!page.restored) storage.remove(SEL_GOODS)
  // An edited work is persisted in `fill` instead, because that needs the loaded work to start
  // from.
  if (!videoId) page.persistForm(draft)

  // Changes the draft and storage together; setting only the draft would let the goods page start
  // with an old choice.
  function keepGoods(goods: VideoGoods[]) {
    draft.selGoods = goods
    storage.set(SEL_GOODS, goods)
  }

  const detail = useLoad(() => dataOf(videoDetail({ videoId })), {
    immediate: !!videoId,
    report: sayNothing,
    fill(work) {
      page.persistEdits(draft, draftOf(type, work))
      // Must follow persistEdits, which fills the draft whose goods are stored here.
      keepGoods(draft.selGoods)
    },
  })

  const eachShow = { onShow: true, report: sayNothing }
  const labels = useLoad(() => dataOf(videoLabelList()), eachShow)
  const settings = useLoad(() => worksSettings('bind_goods_num', 'member_bind_goods'), eachShow)

  const labelOptions = computed(() => {
    const all = (labels.data?.list ?? []).map(({ labelId, labelName }) => ({ value: labelId, label: labelName }))
    // The work's label may no longer be in the list. It is then added at the end, so the form can
    // still show its name.
    const isMissing = draft.labelId && draft.labelName && !all.some(({ value }) => value === draft.labelId)
    return isMissing ? [...all, { value: draft.labelId!, label: draft.labelName! }] : all
  })

  function chooseGoods() {
    if (!draft.selStoreInfo) return toast('请先选择网店')
    const query = {
      bindGoodsNum: settings.data?.bind_goods_num,
      roleType: type === workType.VIDEO ? roleType : undefined,
      storeId: draft.selStoreInfo.storeId,
    }
    router.navigate({ path: '/extra/svideo/svideoSeleGoods', query })
  }

  const delGoods = (at: number) => keepGoods(draft.selGoods.filter((_, index) => index !== at))

  const filing = filingOf(type)
  const submit = useSubmit(async () => {
    // An incomplete form stops silently, as its button looks disabled. A title of only spaces
    // passes the first check and gets its message from the second.
    if (!isFilledIn(draft) || !passes(lackOf(draft))) return
    const work = workRelease(draft)
    await (videoId
      ? accepted(videoEditVideo({ ...work, videoId }))
      : filing.send(() => accepted(videoReleaseVideo(work))))
    toast(videoId ? '编辑成功！' : '发布成功！', { duration: 1000 })
    return leave()
  })

  // These refs stay linked to the draft: assigning to one changes what `submit` sends.
  const offered = { selStoreInfo: toRef(draft, 'selStoreInfo'), selGoods: toRef(draft, 'selGoods') }
  return { draft, detail, settings, labelOptions, chooseGoods, delGoods, submit, offered }
}

export type Release = ReturnType<typeof useRelease>
