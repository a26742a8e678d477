import { computed, reactive } from 'vue'
import { liveLabelList, livePublishLive } from '@/api/video/front/live'
import type { VideoGoods } from '@/api/video/front/video'
import type { AuthorTab } from '@/features/works/events'
import { SEL_GOODS } from '@/features/works/release/draft'
import { worksSettings } from '@/features/works/settings'
import { router, usePage } from '@/platform/page'
import { storage } from '@/platform/storage'
import { passes } from '@/utils/checks'
import { useLoad } from '@/utils/load'
import { $back } from '@/utils/navigation'
import { duplicateGuard } from '@/utils/duplicateGuard'
import type { Uploaded } from '@/utils/pictures'
import { dataOf, rowsOf, sayNothing } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import type { Id } from '@/utils/types'

interface Draft {
  liveName: string
  cover?: Uploaded
  labelId?: Id
  selGoods: VideoGoods[]
}

export function useCreateLive() {
  const page = usePage()
  const draft = reactive<Draft>({ liveName: '', selGoods: [] })
  storage.remove(SEL_GOODS)

  const labels = useLoad(() => rowsOf(liveLabelList()), { report: sayNothing })
  const settings = useLoad(() => worksSettings('live_bind_goods_num', 'live_virtual_like_num_switch'), {
    report: sayNothing,
  })
  const labelOptions = computed(() => (labels.data ?? []).map((one) => ({ value: one.labelId, label: one.labelName })))
  const limit = computed(() => settings.data?.live_bind_goods_num ?? 0)
  const isReady = computed(() => !!draft.liveName && !!draft.cover && draft.labelId !== undefined)

  const chooseGoods = () =>
    router.navigate({
      path: '/extra/live/liveSeleGoods',
      query: { liveBindGoodsNum: limit.value, storeId: page.query.storeId },
    })

  function delGoods(at: number) {
    draft.selGoods.splice(at, 1)
    storage.set(SEL_GOODS, draft.selGoods)
  }

  const filing = duplicateGuard('publishLive', '', {
    question: '上次创建直播的结果尚未确认，可能已经成功。再次提交会另建一场直播。',
    records: { path: '/extra/svideo/myVideo', query: { tab: 'live' satisfies AuthorTab } },
  })
  const publish = useSubmit(async () => {
    const { liveName, cover, labelId, selGoods } = draft
    if (
      !passes(!liveName.trim() && '请输入标题', !cover && '请上传封面图片', labelId === undefined && '请选择直播标签')
    )
      return
    const sent = {
      goodsIds: selGoods.map(({ goodsId }) => goodsId).join(),
      labelId: labelId!,
      liveCover: cover!.path,
      liveName,
    }
    const live_id = await filing.send(() => dataOf(livePublishLive(sent), null))
    storage.remove(SEL_GOODS)
    if (!live_id) return
    return page.leave({ path: '/extra/live/livePush', query: { live_id, backGrade: 2 } }, 0)
  })

  function goBack() {
    storage.remove(SEL_GOODS)
    $back()
  }

  return { draft, labelOptions, limit, isReady, chooseGoods, delGoods, publish, goBack }
}
