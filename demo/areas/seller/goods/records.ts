import type { Goods } from '../../goods/records'

interface LibrarySpec {
  storeId: number
  specId: number
  specName: string
  valueList: { specValueId: number; specValue: string }[]
}

/** A goods that shops may import; its products' ids are the `platformProductId`s. */
export interface PlatformGoods extends Goods {
  belongStoreType: number
}

declare module '../../../world' {
  interface World {
    specLibrary: LibrarySpec[]
    platformGoods: PlatformGoods[]
  }
}
