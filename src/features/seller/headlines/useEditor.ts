import { computed, reactive, ref, toRefs } from 'vue'
import {
  sellerHeadlinesAdd,
  sellerHeadlinesEdit,
  sellerHeadlinesTagList,
  type SellerHeadline,
} from '@/api/system/seller/headlines'
import { usePictureUploads } from '@/components/upload/uploads'
import { storedShop } from '@/features/seller/shared/shop'
import { router, usePage } from '@/platform/page'
import { actionSheet, toast } from '@/platform/ui'
import { passes } from '@/utils/checks'
import { useChanges, useUnsavedWarning } from '@/utils/unsavedChanges'
import { useLoad } from '@/utils/load'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { choosePictures } from '@/utils/pictures'
import { accepted, rowsOf } from '@/utils/request'
import { useSubmit } from '@/utils/submit'
import { emptyLink, formOf, LINK_TYPES, linkMessage, sentOf, sortMessage } from './rules'

/** The list's tab of audit records, where a new headline appears. */
const RECORDS = { path: '/seller_headlines/index', query: { tab: 1 } } as const
const LEAVE_MS = 1000

export function useEditor(record?: SellerHeadline) {
  const page = usePage()
  const { id } = page.query
  const form = reactive(formOf(record))
  useUnsavedWarning(useChanges(() => form).isChanged)
  const picksGoods = ref(false)
  const { sending, send } = usePictureUploads()
  const uploading = computed(() => sending.length > 0)
  const fullImgPath = ref(record?.fullImgPath)
  page.persistEdits(reactive({ ...toRefs(form), fullImgPath }))

  const tags = useLoad(() => rowsOf(sellerHeadlinesTagList()))
  /** The record's own tag, shown until the list of tags has loaded. */
  const own = record?.tagId ? [{ id: record.tagId, tagName: record.tagTitle ?? '' }] : []
  const tag = computed(() => (tags.data ?? own).find((one) => String(one.id) === String(form.tagId)))

  async function choosePicture() {
    const [file] = await choosePictures(1)
    if (!file || uploading.value) return
    const { url, path } = await send(file, { formData: { source: 'evaluate' } })
    fullImgPath.value = url
    form.imgPath = path
  }

  const selectHeadlinesTag = useSubmit(async () => {
    const offered = await tags.getOrLoad()
    if (offered) form.tagId = offered[await actionSheet(offered.map(({ tagName }) => tagName))]?.id ?? form.tagId
  })

  async function selectUrlType() {
    const chosen = LINK_TYPES[await actionSheet(LINK_TYPES.map(({ name }) => name))]
    if (!chosen) return
    form.urlType = chosen.urlType
    form.urlInfo = emptyLink(chosen.urlType)
    if (chosen.urlType === 'webShop') form.urlInfo.info = storedShop()?.storeId ?? ''
    picksGoods.value = chosen.urlType === 'goods'
  }

  function sortChange() {
    const isSound = passes(sortMessage(form.sort))
    form.sort = isSound ? form.sort.trim() : ''
    return isSound
  }

  const filing = duplicateGuard('headline', '', { records: RECORDS })
  const save = useSubmit(async () => {
    if (!passes(!form.title.trim() && '请输入标题', linkMessage(form)) || !sortChange()) return
    if (!passes(!form.sort && '请输入排序', !tag.value && '请选择头条标签', uploading.value && '图片上传中，请稍候'))
      return
    const sent = { ...sentOf(form), id, isNewSubmit: Number(page.query.isNewSubmit) || 0 }
    const answer = await filing.send(() => page.wait(accepted((id ? sellerHeadlinesEdit : sellerHeadlinesAdd)(sent))))
    toast(answer.msg)
    return page.leave(id && router.below ? undefined : () => router.redirect(RECORDS), LEAVE_MS)
  })

  return {
    form,
    tag,
    picksGoods,
    uploading,
    fullImgPath,
    choosePicture,
    selectHeadlinesTag,
    selectUrlType,
    sortChange,
    save,
  }
}
