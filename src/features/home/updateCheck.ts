/*
 * Asks the backend for the update settings of the phone's platform, hands them to the update check
 * and shows the message that comes back. Platforms other than Android and iOS are left out.
 */
import { settingGetSettings } from '@/api/system/front/setting'
import { device } from '@/platform/device'
import { toast } from '@/platform/ui'
import { checkUpdate, updateOf } from '@/utils/app-update-check'
import { dataOf, sayNothing } from '@/utils/request'

const FIELDS = ['hot_edition', 'hot_link', 'hot_tip', 'package_edition', 'package_link']

/** Offers the newest version of the app, if the phone has an older one. */
export async function getAppInfo() {
  if (!['android', 'ios'].includes(device.platform)) return
  // On Android, the first name is app_android_hot_edition.
  const names = FIELDS.map((field) => `app_${device.platform}_${field}`).join(',')
  const settings = await dataOf(settingGetSettings({ names })).catch(sayNothing)
  if (!settings) return
  const { data } = await checkUpdate(updateOf(settings), 0)
  toast(data.msg)
}
