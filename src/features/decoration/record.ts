import type { DecoPage } from '@/api/system/front/deco'
import type { OpenScreenPicture } from '@/components/deco/openScreen'
import type { DecoItem } from '@/components/deco/types'
import { prepareNotice } from './blocks'

/** Returns the objects of a list and drops everything else. */
const rowsOf = (list: unknown) => (Array.isArray(list) ? list.filter((row) => row && typeof row === 'object') : [])

/** Reads a list that the decoration stores as JSON. Unreadable JSON counts as an empty list. */
function listIn<Row>(record: Partial<DecoPage>, field: 'data' | 'showTip'): Row[] {
  try {
    return rowsOf(JSON.parse(record[field] || '[]'))
  } catch (error) {
    console.log(`解析 pageDatas.${field} 失败:`, error)
    return []
  }
}

/** Removes incomplete entries from a block, because they would break the block or the whole page. */
function withSoundLists(item: DecoItem): DecoItem {
  const { type, info, data } = item
  const areas = info?.decoVillageMarketAreaList
  const entries = rowsOf(data).map((entry) => ({
    ...entry,
    ...(typeof entry.name === 'number' && { name: String(entry.name) }),
    ...(type === 'more_tab' && { info: rowsOf(entry.info) }),
  }))
  return {
    ...item,
    ...(areas && { info: { ...info, decoVillageMarketAreaList: rowsOf(areas) } }),
    ...(Array.isArray(data)
      ? { data: entries }
      : data?.info !== undefined && { data: { ...data, info: rowsOf(data.info) } }),
  }
}

export const itemsOf = (record: Partial<DecoPage>) => listIn<DecoItem>(record, 'data').map(withSoundLists)

/** Adds headlines to notices, `spreaderPicture` to the promoter link, and `navIndex` to navigation without swiping. */
export function prepareItems(items: DecoItem[], { headlines }: Partial<DecoPage>, spreaderPicture = ''): DecoItem[] {
  let navIndex = 0
  return items.map((item, index) => {
    if (item.type === 'nav' && Number(item.is_show) === 1 && item.show_set === 'no-turn')
      return { ...item, isNav: 1, navIndex: navIndex++ }
    if (item.type === 'gonggao') return prepareNotice(item, index, headlines)
    if (item.type !== 'tupianzuhe' || !spreaderPicture || !Array.isArray(item.data)) return item
    const at = item.data.findIndex(({ url_type }: DecoItem) => url_type === 'spreader_center')
    return {
      ...item,
      data: item.data.map((entry: DecoItem, n: number) =>
        n === at ? { ...entry, img: spreaderPicture, img_path: spreaderPicture } : entry,
      ),
    }
  })
}

/** Returns the opening pictures, and the size of the first one in rpx. */
export function openScreenOf(record: Partial<DecoPage>) {
  const home_page_img = listIn<OpenScreenPicture>(record, 'showTip')
  const [first] = home_page_img
  return {
    home_page_img,
    width: first ? first.width || 0.75 * innerWidth * 1.8 : '',
    height: first ? first.height || 0.56 * innerHeight * 1.8 : '',
  }
}
