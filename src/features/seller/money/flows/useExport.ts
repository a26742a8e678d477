/*
 * Exports the filtered money flows as a spreadsheet and opens it in another app. `download` first
 * checks that there are records, then fetches the file; `useExport` renames it and passes it on.
 * Expected outcomes end in a message of their own, while a failed download is thrown and reported
 * by the submit.
 */
import { FLOW_EXPORT, mobileFlowList, type FlowFilter } from '@/api/seller/seller/withdrawal'
import { files, NO_SUCH_APP } from '@/platform/files'
import { downloadFile, TransportFailure } from '@/platform/http'
import { usePage } from '@/platform/page'
import { modal, toast } from '@/platform/ui'
import { Format } from '@/utils/dates'
import { globalData } from '@/utils/globalData'
import { accessToken, dataOf, reportAs } from '@/utils/request'
import { useSubmit } from '@/utils/submit'

const tell = (content: string) => void modal({ title: '提示', content, showCancel: false })

/** Downloads the spreadsheet and returns its local path, or `undefined` if there is nothing to export. */
async function download(filter: FlowFilter) {
  // A small first page is enough to learn whether anything matches, which avoids downloading an
  // empty spreadsheet.
  const first = await dataOf(mobileFlowList({ current: 1, pageSize: 10, ...filter }), null)
  if (!first?.list?.length) return undefined
  // An empty filter gives an empty string, and the URL then gets no question mark.
  const query = new URLSearchParams(filter).toString()
  const file = await downloadFile(`${globalData.apiUrl}${FLOW_EXPORT}${query && `?${query}`}`, {
    Authorization: `Bearer ${accessToken()}`,
  })
  // The backend also sends errors with status 200, but as JSON or text.
  if (file.status !== 200 || /json|^text/.test(file.type))
    throw new TransportFailure('downloadFile:fail no spreadsheet')
  return file.filePath
}

export function useExport(filter: () => FlowFilter) {
  const page = usePage()
  return useSubmit(
    async () => {
      const downloaded = await page.wait(download(filter()))
      if (!downloaded) return toast('暂无可导出数据')
      // A failed rename becomes an empty name, which leads to the message below instead of a
      // reported failure.
      const named = await files
        .rename(downloaded, `商户流水账单_${Format(new Date(), 'yyyyMMddhhmmss')}.xlsx`)
        .catch(() => '')
      if (!named) return tell('已在第三方应用中打开过，请在第三方应用查看时保存')
      // A failure with a code other than `NO_SUCH_APP` ends without a message.
      await files.open(named, 'xlsx').then(
        () => tell('若要保存文件请在第三方应用中进行保存!'),
        (failure?: { code?: number }) => failure?.code === NO_SUCH_APP && tell('未找到能打开xlsx类型文件的手机应用'),
      )
    },
    { report: reportAs({ lost: '下载失败' }) },
  )
}
