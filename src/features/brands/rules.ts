import type { BrandGroup } from '@/api/goods/front/goods'

/** Returns the groups that have brands. Repeated initials get invisible characters, as the index needs unique texts. */
export function indexed(groups: BrandGroup[]) {
  const filled = groups
    .filter(({ goodsBrandInfoList }) => goodsBrandInfoList?.length)
    .map((group) => ({ ...group, brandInitial: group.brandInitial || '#' }))
  return filled.map(({ brandInitial, goodsBrandInfoList }, at) => {
    const before = filled.slice(0, at).filter((group) => group.brandInitial === brandInitial).length
    return { index: brandInitial + '\u2060'.repeat(before), brands: goodsBrandInfoList! }
  })
}
