/** Six region levels; 0 for a level that was not chosen. */
export interface RegionCodes {
  provinceCode: string | number
  cityCode: string | number
  districtCode: string | number
  townCode: string | number
  committeeCode: string | number
  villageCode: string | number
}

export interface Address extends RegionCodes {
  addressId: number
  memberId: number
  memberName: string
  telMobile: string
  /** Names of the chosen levels, joined. */
  addressAll: string
  detailAddress: string
  isDefault: number
}

declare module '../../world' {
  interface World {
    addresses: Address[]
  }
}
