import type { Goods } from '../../goods/records'

interface LibrarySpec {
  storeId: number
  specId: number
  specName: string
  valueList: { specValueId: number; specValue: string }[]
}

/** Goods that shops can import. Imported products refer to its products by `platformProductId`. */
export interface PlatformGoods extends Goods {
  belongStoreType: number
}

declare module '../../../world' {
  interface World {
    specLibrary: LibrarySpec[]
    platformGoods: PlatformGoods[]
  }
}
