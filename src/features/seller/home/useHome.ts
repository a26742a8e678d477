import { computed, shallowRef } from 'vue'
import { mobileMsgList, mobileMsgUnReadCount } from '@/api/msg/seller/msg'
import { mobileStoreIndexStoreInfor } from '@/api/seller/seller/store'
import { mobileSettingGetSettingList } from '@/api/system/seller/setting'
import { loadShop, shopType, storedShop } from '@/features/seller/shared/shop'
import { device } from '@/platform/device'
import { scanCode } from '@/platform/media'
import { router } from '@/platform/page'
import { toast } from '@/platform/ui'
import { checkUpdate, updateOf } from '@/utils/app-update-check'
import { useLoad } from '@/utils/load'
import { dataOf, reportLost, sayNothing } from '@/utils/request'
import { scannedOrderPage, type Entry } from './rules'

const UPDATE_FIELDS = ['hot_edition', 'hot_link', 'seller_hot_tip', 'package_edition', 'package_link']

const isPhone = () => ['android', 'ios'].includes(device.platform)

async function getAppInfo() {
  const str = UPDATE_FIELDS.map((field) => `app_${device.platform}_${field}`).join(',')
  const settings = await dataOf(mobileSettingGetSettingList({ str }))
  const { data } = await checkUpdate({ ...updateOf(settings.map((one) => one?.value)), terminal_type: 'seller' }, 0)
  toast(data.msg)
}

export async function handleClickTab({ to }: Entry) {
  if (to) return void router.navigate(to)
  const scanned = isPhone() && (await scanCode().catch(() => ''))
  if (!scanned) return
  const order = scannedOrderPage(scanned)
  if (order) router.navigate(order)
  else toast('非合格的订单核销码', { duration: 700 })
}

/** Loads the shop once, and its summary, notices and unread count whenever the page is shown. */
export function useHome() {
  if (isPhone()) getAppInfo().catch(sayNothing)

  const shop = shallowRef(storedShop())
  useLoad(loadShop, { onLoad: (record) => (shop.value = record), report: sayNothing })

  const told = { onShow: true, report: reportLost }
  return {
    shop,
    webStoreType: computed(() => shop.value && shopType(shop.value)),
    summary: useLoad(() => dataOf(mobileStoreIndexStoreInfor()), told),
    notices: useLoad(async () => (await dataOf(mobileMsgList({ current: 1, pageSize: 5 }))).list ?? [], told),
    unread: useLoad(async () => Number(await dataOf(mobileMsgUnReadCount(), 0)), { onShow: true, report: sayNothing }),
  }
}
