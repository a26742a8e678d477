/*
 * Lists and creates a shop's named codes. The stored rows hold no picture; the list adds a path
 * made from POSTERS and the code's id.
 */
import type * as calls from '@/api/seller/seller/storeQrCode'
import { POSTERS } from '../../../areas/seller/profile/posters'
import { shopRows } from '../../../areas/shop/own'
import { paged, refuse, say, timeText, type Answers } from '../../../core'

export default {
  'GET v3/seller/seller/mobile/storeQrCode/qrCodeList': (call) => {
    // Times are compared as text. The default '9999' leaves the end open, since a time that starts
    // with '2' sorts before it.
    const { codeName = '', createTimeStart = '', createTimeEnd = '9999' } = call.data
    const rows = shopRows(call, call.world.shopCodes)
      .filter((row) => row.codeName.includes(codeName))
      .filter(({ createTime }) => createTime >= createTimeStart && createTime <= createTimeEnd)
    return paged(
      call,
      rows.map((row) => ({ ...row, imgPath: `/${POSTERS}${row.qrCodeId}.png` })),
    )
  },
  'GET v3/seller/seller/mobile/storeQrCode/sharePosters': (call) => {
    const { shopCodes } = call.world
    // Trimmed first, so a name of spaces counts as empty and ' A ' clashes with 'A'.
    const codeName = call.data.qrCodeName?.trim()
    if (!codeName || codeName.length > 20) refuse(255, '二维码名称应为1到20个字')
    if (shopRows(call, shopCodes).some((row) => row.codeName === codeName)) refuse(255, '二维码名称已存在')
    // The id counts the codes of all shops, so after 3 codes comes 4. It stays unique as long as
    // no row is removed from the array.
    shopCodes.unshift({
      qrCodeId: shopCodes.length + 1,
      storeId: call.seller().storeId,
      codeName,
      createTime: timeText(),
    })
    return say('二维码已生成')
  },
} satisfies Answers<typeof calls>
