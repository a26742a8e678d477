/*
 * Lists a shop's QR posters, creates new ones and saves their images. The list reads `filter` when
 * it asks for rows, so a search replaces the filter first and reloads afterwards. Creating goes
 * through a duplicate guard and ends in a search without conditions.
 */
import { reactive, ref } from 'vue'
import {
  mobileStoreQrCodeList,
  mobileStoreQrCodeSharePosters,
  type PosterFilter,
  type QrCodePoster,
} from '@/api/seller/seller/storeQrCode'
import { storedShop } from '@/features/seller/shared/shop'
import { Cancelled, DownloadFailed, saveImage } from '@/platform/media'
import { usePage } from '@/platform/page'
import { toast } from '@/platform/ui'
import { isBlank } from '@/utils/checks'
import { duplicateGuard } from '@/utils/duplicateGuard'
import { usePagedList, type Paging } from '@/utils/pagedList'
import { accepted, isFromBackend } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

const tell = (text?: string) => toast(text, { duration: 2500 })

/** Posters with the shop's QR codes. `clearSheet` empties the fields of the filter sheet. */
export function usePosters(clearSheet: () => void) {
  const page = usePage()
  const storeId = storedShop()?.storeId
  const panel = reactive({ show: false, name: '' })
  const filter = ref<PosterFilter>({})

  // `pageSize` is left out of the request; the other paging fields and the filter go along with
  // the shop's id.
  const getPosters = ({ pageSize: _, ...asked }: Paging & PosterFilter) => mobileStoreQrCodeList({ ...asked, storeId })
  const list = usePagedList(getPosters, { query: () => filter.value })

  function search(chosen: PosterFilter = {}) {
    filter.value = { codeName: '', ...chosen }
    void list.reload()
  }

  const create = useSubmit(async () => {
    const qrCodeName = panel.name
    if (isBlank(qrCodeName)) return tell('请输入二维码名称')
    // `qrCodeName` already holds the name, so the panel can close and empty before the request
    // goes out.
    Object.assign(panel, { show: false, name: '' })
    try {
      const made = await duplicateGuard('qrPoster', qrCodeName).send(() =>
        page.wait(accepted(mobileStoreQrCodeSharePosters({ qrCodeName, source: 4 }))),
      )
      tell(made.msg)
    } catch (failure) {
      // A backend failure is shown here, and the sheet and list are still reset below. Other
      // failures go on to `useSubmit` and skip that reset.
      if (!isFromBackend(failure)) throw failure
      tell(failure.message)
    }
    clearSheet()
    search()
  })

  const download = useSubmit(
    async ({ imgPath }: QrCodePoster) => {
      try {
        await saveImage(imgPath)
        toast('保存成功')
      } catch (failure) {
        // A failed download or a cancelled save gets no toast here; what is left is put down to a
        // missing permission.
        if (!(failure instanceof DownloadFailed || failure instanceof Cancelled)) toast('保存失败，请检查是否开启权限')
      }
    },
    { each: ({ imgPath }) => imgPath },
  )

  return { list, filter, panel, search, create, download }
}
