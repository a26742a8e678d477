import { mobileRegionGetRegionByParentCode } from '@/api/system/seller/region'
import type { Region } from '@/api/system/front/region'
import { Refusal, rowsOf } from '@/utils/request'
import type { AreaEntry } from './template'

/**
 * Returns a function that loads the provinces with their cities. Calling it again requests only what had failed.
 * Freight needs the backend's own region codes, so no built-in list is used.
 */
export function regionReader(): () => Promise<AreaEntry[]> {
  const levels = new Map<string, Promise<Region[]>>()

  function below(parentCode: string, regionLevel: number | '') {
    const known = levels.get(parentCode)
    if (known) return known
    const asked = rowsOf(mobileRegionGetRegionByParentCode({ parentCode, regionLevel })).then((rows) => {
      if (!parentCode && !rows.length) throw new Refusal(undefined)
      return rows
    })
    levels.set(parentCode, asked)
    asked.catch(() => levels.delete(parentCode))
    return asked
  }

  return async () => {
    const provinces = await below('', '')
    const tree = provinces.map(async ({ regionCode, regionName, regionLevel }) => ({
      regionCode,
      regionName,
      children: await below(regionCode, regionLevel),
    }))
    return (await Promise.all(tree)).filter(({ children }) => children.length)
  }
}
