type Id = number | string
type Level = 'province' | 'city' | 'district' | 'town' | 'committee' | 'village'

/** Region codes of the six levels; a level that was not chosen is 0, empty or missing. */
export type RegionCodes = { [Name in Level as `${Name}Code`]?: Id | null }
export type RegionNames = { [Name in Level as `${Name}Name`]?: string | null }

/** A receiving address. */
export interface OrderAddress extends RegionCodes {
  addressId: Id
  memberName: string
  telMobile: string
  /** Names of the chosen levels, joined. */
  addressAll: string
  detailAddress: string
  /** 1 or 0. */
  isDefault: number
}

/** Where the member lives. */
export interface HomeAddress extends RegionCodes, RegionNames {
  detailAddress?: string | null
}
