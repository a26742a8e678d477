/*
 * Serves update packages and offers them to the app through a hook. The hook turns a variant into
 * a package path, picks the versions by the path's ending and writes version, link and note into
 * the world's settings.
 */
import { defineArea } from '../../area'
import { appLink } from '../../codes'
import { refuse, say } from '../../core'
import { servePackage, VERSIONS } from './packages'

const NOTE = '1. 赶集日的网店一眼就能找到\n2. 网络不好时，页面打开得更快\n3. 修复了一些小问题'

const links: Record<string, string | undefined> = {
  usual: '/updates/app.apk',
  forced: '/updates/app.wgt',
  'badly-signed': '/updates/forged.apk',
  missing: '/updates/gone.apk',
  store: '/demo/web-page',
  none: '',
}

export default defineArea({
  serves: { 'updates/': (_, request, response) => servePackage(request.url ?? '', response) },
  knobs: {
    system: { about: 'The phone’s system. Updates are only offered if one is chosen', choices: ['android', 'ios'] },
  },
  hooks: {
    update: {
      about: `Offers an update when the home page opens, if the knob "system" is set. Variants: ${Object.keys(links).join(', ')}`,
      fields: { variant: 'usual' },
      run(call) {
        // A variant that is not listed is refused here, before any setting has changed.
        const path = links[call.data.variant ?? 'usual'] ?? refuse(255, '没有这种更新')
        // `app.wgt` gets version 1.0.0 with code 1.0.1. Other paths get the versions of the apk.
        const isHot = path.endsWith('.wgt')
        const { version, versionCode } = VERSIONS[isHot ? 'wgt' : 'apk']
        const link = appLink(call, path)
        const values = {
          hot_edition: versionCode,
          hot_link: link,
          hot_tip: NOTE,
          package_edition: version,
          package_link: link,
        }
        // Writes five settings for each of the two systems, such as `app_ios_hot_link`. An empty
        // path empties all ten and so withdraws an earlier offer.
        for (const system of ['android', 'ios'])
          for (const [name, value] of Object.entries(values))
            call.world.settings[`app_${system}_${name}`] = path && value
        return say('已设置')
      },
    },
  },
  openings: {
    // Opened directly, the page has no update to show and leads to the home page.
    '/user_middle/public/appUpdate': { leadsTo: '/pages/index/index' },
  },
})
