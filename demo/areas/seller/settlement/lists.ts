/*
 * Holds the fixed choices for opening a shop and answers questions about categories: their tree,
 * the path to each one and the documents they require. Existing and planned categories are treated
 * as one list. Paths are found by following parents upwards, and the required documents depend
 * only on the name at the top of a path.
 */
import type { BusinessCategory } from '@/api/goods/seller/goodsCategory'
import type { AptitudeGroup } from '@/api/seller/seller/bindCate'
import { sameId } from '../../../core'
import type { World } from '../../../world'
import type { Category } from '../../catalogue/records'

/**
 * Prices are per year. Grade 3 costs nothing, and the first grade is the one that seeded
 * applications choose.
 */
export const GRADES = [
  {
    gradeId: 1,
    gradeName: '标准店',
    goodsLimit: 200,
    recommendLimit: 20,
    price: 300,
    description: '适合合作社和个体户',
  },
  { gradeId: 2, gradeName: '旗舰店', goodsLimit: 2000, recommendLimit: 100, price: 1280, description: '适合品牌企业' },
  {
    gradeId: 3,
    gradeName: '农户小店',
    goodsLimit: 30,
    recommendLimit: 5,
    price: 0,
    description: '农户自产自销，免年费',
  },
]
/**
 * Compares with sameId and returns undefined for an unknown grade, which apply uses to refuse the
 * application.
 */
export const gradeOf = (id: unknown) => GRADES.find(({ gradeId }) => sameId(gradeId, id))

/**
 * The keys are the webStoreType values. An application of a type without an entry is refused, and
 * filledIn gives type 3 regions instead of categories.
 */
export const STORE_TYPES: Record<number, string> = { 1: '普通网店', 2: '乡村网店', 3: '对口帮扶馆', 100: '餐饮网店' }
/**
 * The keys are the enterType values; openShop marks a shop as personal for 0.
 */
export const ENTER_TYPES: Record<number, string> = { 0: '个人入驻', 1: '企业入驻', 2: '村集体入驻' }
export const OPEN_YEARS = [1, 2, 3, 5]

export const STATEMENTS = [
  '已依法办理市场主体登记',
  '个人销售自产农副产品、家庭手工业产品',
  '个人从事便民劳务或零星小额交易',
]

/**
 * One bank has state 0, all others 1.
 */
export const BANKS = [
  '中国建设银行',
  '中国农业银行',
  '中国邮政储蓄银行',
  '中国工商银行',
  '农村信用合作社',
  '松阳村镇银行',
].map((bankName) => ({ bankName, state: bankName === '松阳村镇银行' ? 0 : 1 }))

/** Required documents (资质), with the first-level categories that need them. */
const APTITUDES: [needs: string[], group: AptitudeGroup][] = [
  [
    ['粮油干货', '肉禽蛋奶', '茶酒蜂蜜', '糕点零食'],
    { aptitudeId: 1, typeName: '食品资质', aptitudeNameList: [{ aptitudeNameId: 11, aptitudeName: '食品经营许可证' }] },
  ],
  [
    ['肉禽蛋奶'],
    {
      aptitudeId: 2,
      typeName: '检疫资质',
      aptitudeNameList: [{ aptitudeNameId: 21, aptitudeName: '动物防疫条件合格证' }],
    },
  ],
  [
    ['农资园艺'],
    {
      aptitudeId: 3,
      typeName: '农资资质',
      aptitudeNameList: [
        { aptitudeNameId: 31, aptitudeName: '种子经营许可证' },
        { aptitudeNameId: 32, aptitudeName: '植物检疫证书' },
      ],
    },
  ],
]

const allCategories = (world: World) => [...world.categories, ...world.plannedCategories]

/**
 * Groups the rows by parent once, then builds the tree down from parent 0. A category without
 * children gets an empty list.
 */
export function categoryTree(world: World): BusinessCategory[] {
  const below = new Map<number, Category[]>()
  for (const row of allCategories(world)) below.set(row.parentId, [...(below.get(row.parentId) ?? []), row])
  const nodes = (parentId: number): BusinessCategory[] =>
    (below.get(parentId) ?? []).map(({ categoryId, categoryName, grade }) => ({
      categoryId,
      categoryName,
      grade,
      children: nodes(categoryId),
    }))
  return nodes(0)
}

/** Returns each category with all categories above it, top level first. Empty for an unknown id. */
export function branchesOf(world: World, categoryIds: unknown[]) {
  // If a planned category has the id of an existing one, the planned row wins, as it comes later.
  const byId = new Map(allCategories(world).map((row) => [row.categoryId, row]))
  // The recursion ends at a parent id without a row. A category on the third level therefore gives
  // three rows, its own last.
  const branch = (row?: Category): Category[] => (row ? [...branch(byId.get(row.parentId)), row] : [])
  return categoryIds.map((id) => branch(byId.get(Number(id))))
}

export function aptitudesFor(world: World, categoryIds: unknown[]) {
  // An unknown id has an empty branch and adds undefined, which matches no name. The set and the
  // filter return each group once, however many categories need it: one under 肉禽蛋奶 gives groups 1
  // and 2.
  const tops = new Set(branchesOf(world, categoryIds).map(([top]) => top?.categoryName))
  return APTITUDES.filter(([needs]) => needs.some((name) => tops.has(name))).map(([, group]) => group)
}

/** Returns the documents that these categories require, as if a shop had uploaded them. */
export const documentsFor = (
  world: World,
  categoryIds: unknown[],
  validityDateStart: string,
  validityDateEnd: string,
) =>
  aptitudesFor(world, categoryIds).flatMap(({ aptitudeNameList, ...group }) =>
    aptitudeNameList.map((item) => ({
      ...group,
      ...item,
      picturePath: 'register/lisence.png',
      validityDateStart,
      validityDateEnd,
    })),
  )
