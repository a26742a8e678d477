/*
 * Registers the initial platform settings, a hook that overwrites one of them while the demo runs,
 * and the start pages with the query or target they need.
 */
import { defineArea } from '../../area'
import { settings } from './settings'

export default defineArea({
  settings,
  hooks: {
    setting: {
      about: 'Changes a platform setting',
      fields: { name: 'app_home_gray_button', value: '1' },
      // Values are stored as text, a missing one as ''. `void` keeps the assigned text from
      // becoming the hook's result.
      run: ({ world, data }) => void (world.settings[data.name] = String(data.value ?? '')),
    },
  },
  openings: {
    '/pages/index/guidePage': { leadsTo: '/pages/index/index' },
    '/pages/iosPrivacy/iosPrivacy': { leadsTo: '/pages/index/index' },
    '/pages/transfer/index': { leadsTo: '/pages/index/index' },
    '/pages/no-network/index': {},
    '/pages/privacyPolicy/privacyPolicy': { query: 'type=register_agreement' },
    '/zizhi/index/list': {},
    '/zizhi/index/xieyi': { query: 'id=register_agreement' },
    '/zizhi/test': {},
  },
})
