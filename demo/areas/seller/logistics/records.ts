export interface PriceRow {
  /** Empty in the nationwide row. */
  cityCodes: string[]
  /** Pieces, kilograms or cubic centimetres, depending on `chargeType`. */
  baseNumber: number
  basePrice: number
  addNumber: number
  addPrice: number
  /** Number of pieces from which delivery is free. */
  satisfyFreeFreightLimit: number | null
}

export interface FreightTemplate {
  freightTemplateId: number
  storeId: number
  templateName: string
  /** 1 by piece, 2 by weight, 3 by volume. */
  chargeType: number
  /** The first row applies nationwide. */
  rows: PriceRow[]
  forbidCityCodes: string[]
}

export interface BoundCarrier {
  bindId: number
  storeId: number
  expressId: number
}

declare module '../../../world' {
  interface World {
    /** Newest first. Goods refer to them by `freightTemplateId`. */
    freightTemplates: FreightTemplate[]
    boundCarriers: BoundCarrier[]
  }
}
