/*
 * Builds a tree of regions that grows as the user opens rows. The top rows come from a request
 * without a parent; `getCategoryChild` fetches the rows below a row when it is first toggled. Both
 * paths pass the saved entries and the tick from above to `regionRows`. Below a community, shops
 * can take the place of regions.
 */
import { reactive } from 'vue'
import type { RegionEntry } from '@/api/seller/seller/apply'
import { mobileStoreListHelpStore } from '@/api/seller/seller/store'
import { mobileRegionsAmong } from '@/api/system/seller/region'
import { NATIONWIDE, storedSupport } from '@/features/seller/shared/profile/support'
import { storedShop } from '@/features/seller/shared/shop'
import { useLoad } from '@/utils/load'
import { rowsOf, sayNothing } from '@/utils/request'
import { regionRows, type Place, type RegionRow, type RegionTree } from './regions'

/** Level of natural villages (自然村). The village shops of their community are offered instead. */
const VILLAGE = 6

/** Loads supported regions (对口帮扶地) one level at a time. The read-only view loads only the saved ones. */
export function useRegionTree(isView: boolean) {
  const saved = storedSupport()
  const tree = reactive<RegionTree>({ rows: [], checkAll: saved.helpRangeType === NATIONWIDE })
  const loading = reactive(new Set<RegionRow>())

  function regionsBelow(log: RegionEntry[], parent?: Place) {
    // An empty `log` sends no codes, even in the read-only view, so the request is then not
    // narrowed to saved regions.
    const remarkCode = isView && log.length ? log.map(({ regionCode }) => regionCode) : undefined
    const asked = {
      parentCode: parent?.regionCode ?? '',
      regionLevel: parent?.regionLevel ?? ('' as const),
      remarkCode,
    }
    return rowsOf(mobileRegionsAmong(asked))
  }

  async function getListHelpStore(communityCode: string): Promise<Place[]> {
    const shop = storedShop()
    const asked = { communityCode, storeId: shop?.storeId, state: shop?.storeAuditRemark?.auditState }
    const stores = await rowsOf(mobileStoreListHelpStore(asked))
    // The read-only view drops shops with a falsy `state`; the editable view offers them all.
    return stores
      .filter(({ state }) => state || !isView)
      .map(({ storeId, storeName }) => ({ regionCode: String(storeId), regionName: storeName }))
  }

  async function loadBelow(row: RegionRow) {
    const regions = await regionsBelow(row.log, row)
    row.hasChildren = regions.length > 0
    // The first region's level decides for the whole list. If the list is empty, comparing
    // `undefined` gives false, so no shops are requested.
    const places = regions[0]?.regionLevel >= VILLAGE ? await getListHelpStore(row.regionCode) : regions
    row.children = regionRows(places, row.log, row.isCheck)
  }

  async function getCategoryChild(row: RegionRow) {
    row.isOpen = !row.isOpen
    // The row has already toggled, so it can close while its request runs, and `loading` stops a
    // second request. After a failure `children` is still empty, so a later toggle tries again.
    if (!row.hasChildren || row.children.length || loading.has(row)) return
    loading.add(row)
    await loadBelow(row).catch(sayNothing)
    loading.delete(row)
  }

  const top = useLoad(() => regionsBelow(saved.regionData), {
    fill: (regions) => (tree.rows = regionRows(regions, saved.regionData, tree.checkAll)),
    report: sayNothing,
  })

  return { tree, top, loading, getCategoryChild }
}
