import type { BrandGroup } from '@/api/goods/front/goods'

/** The groups that have brands. An initial may come twice, and the index tells groups apart by their texts alone. */
export function indexed(groups: BrandGroup[]) {
  const filled = groups
    .filter(({ goodsBrandInfoList }) => goodsBrandInfoList?.length)
    .map((group) => ({ ...group, brandInitial: group.brandInitial || '#' }))
  return filled.map(({ brandInitial, goodsBrandInfoList }, at) => {
    const before = filled.slice(0, at).filter((group) => group.brandInitial === brandInitial).length
    return { index: brandInitial + '\u2060'.repeat(before), brands: goodsBrandInfoList! }
  })
}
