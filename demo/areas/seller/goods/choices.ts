import { sameId } from '../../../core'
import type { World } from '../../../world'
import type { Goods } from '../../goods/records'

export const LABELS = [
  ['七天无理由', '签收七天内，不影响二次销售的商品可以退货。'],
  ['坏果包赔', '签收24小时内拍照联系网店，坏多少赔多少。'],
  ['48小时发货', '付款后48小时内发出，周日和节假日顺延。'],
  ['产地直发', '从田间地头直接发出，不经中间仓。'],
  ['破损补寄', '运输途中破损的，凭照片免费补寄。'],
].map(([labelName, description], at) => ({ labelId: at + 1, labelName, description }))

/** Category levels from the fourth down, for sellers only. Each line belongs to the first name of the line above. */
const DEEPER: Record<string, string[][]> = {
  橘子: [['蜜橘', '砂糖橘', '沃柑']],
  苹果: [
    ['红富士', '嘎啦'],
    ['陕西产区', '山东产区'],
    ['一级果', '二级果'],
    ['果径80毫米以上', '果径75至80毫米'],
  ],
}
/** Categories that are disabled on purpose, as if the shops lacked the documents for them. */
const UNQUALIFIED = ['蔬菜种子']

export function sellerCategories({ categories }: World) {
  const all = categories.map(({ categoryId, categoryName, parentId }) => ({ categoryId, categoryName, parentId }))
  let categoryId = 9000
  for (const [name, levels] of Object.entries(DEEPER)) {
    let parentId = categories.find((row) => row.grade === 3 && row.categoryName === name)!.categoryId
    for (const names of levels) {
      const rows = names.map((categoryName) => ({ categoryId: ++categoryId, categoryName, parentId }))
      all.push(...rows)
      parentId = rows[0].categoryId
    }
  }
  return all.map((row) => ({ ...row, isCanUse: UNQUALIFIED.includes(row.categoryName) ? 0 : 1 }))
}

type Categories = ReturnType<typeof sellerCategories>

/** Returns a category and all categories above it, top level first. Empty for an unknown id. */
export function branchTo(all: Categories, id: unknown): Categories {
  const row = all.find(({ categoryId }) => sameId(categoryId, id))
  return row ? [...branchTo(all, row.parentId), row] : []
}

export const specNamed = ({ specLibrary }: World, storeId: number, name: string) =>
  specLibrary.find((spec) => spec.storeId === storeId && spec.specName === name)

export function addSpec(world: World, storeId: number, specName: string) {
  world.specLibrary.push({ storeId, specId: world.newId(), specName, valueList: [] })
  return world.specLibrary.at(-1)!
}

export function valueIn(world: World, { valueList }: World['specLibrary'][number], specValue: string) {
  if (!valueList.some((value) => value.specValue === specValue))
    valueList.push({ specValueId: world.newId(), specValue })
  return valueList.find((value) => value.specValue === specValue)!
}

/** Gives a seeded or imported goods the specification ids of its shop's library, as the seller's forms need them. */
export function withLibraryIds(world: World, goods: Goods) {
  goods.specs.forEach((spec, at) => {
    const known = specNamed(world, goods.storeId, spec.specName) ?? addSpec(world, goods.storeId, spec.specName)
    spec.specId = known.specId
    for (const value of spec.specValueList) {
      const { specValueId } = valueIn(world, known, value.specValue)
      for (const { specValueIds } of goods.products)
        if (specValueIds[at] === value.specValueId) specValueIds[at] = specValueId
      value.specValueId = specValueId
    }
  })
  return goods
}
