/**
 * Adds a flat list of categories to the world, linked by `parentId`.
 */
export interface Category {
  categoryId: number
  categoryName: string
  /** 0 on the first level. */
  parentId: number
  grade: 1 | 2 | 3
  image: string
}

declare module '../../world' {
  interface World {
    categories: Category[]
  }
}
