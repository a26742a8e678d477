import { shallowRef } from 'vue'
import { tabBar, tabItems, type Page } from '@/platform/page'

const BADGE_MS = 300

/** For days of mourning: shows the home tab in grey. The tab bar then stays grey until the next start of the app. */
export function useGrey(page: Page) {
  const filterGray = shallowRef(false)

  function showGrey(on: boolean) {
    filterGray.value = on
    if (!on) return
    tabItems[0].text = '首页'
    tabItems[0].selectedIconPath = tabItems[0].iconPath
    document.documentElement.classList.add('grey-tabs')
    page.timeout(() => {
      tabBar.setBadge(tabBar.CART_TAB, '')
      tabBar.setRedDot(tabBar.CART_TAB, false)
    }, BADGE_MS)
  }

  return { filterGray, showGrey }
}
