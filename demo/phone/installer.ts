/*
 * Keeps an installed package in `sessionStorage`; on the next load its fields are merged over the
 * `device` service, after the platform knob.
 */
import { knob, offer } from './parts/shell'

const INSTALLED = 'demoInstalled'

offer('settings', {
  updateKey:
    'MFkwEwYHKoZIzj0CAQYIKoZIzj0DAQcDQgAEy/DyHKPdGiSxHgu0ZwUvXN1h4mwCXtjZwwfpNy09AOXchfK3FzerTB67a6G6Gem1CIHpxPaeltjroDD7Ovegbw==',
})

// Simulates the installer. A demonstration package is only JSON with a version, kept until the tab is closed.
offer('installer', {
  async install(file: Blob, installed: { version?: string; versionCode?: string }) {
    const text = (await file.text()).trim()
    const offered = JSON.parse(text)
    const order = (field: 'version' | 'versionCode') =>
      String(offered[field] ?? '').localeCompare(String(installed[field] ?? ''), undefined, { numeric: true })
    // Numeric comparison puts 1.10 above 1.9. The version code decides only if the versions
    // compare equal, and a missing field counts as empty text.
    if ((order('version') || order('versionCode')) <= 0)
      throw Object.assign(new Error('版本不高于已安装的版本'), { code: -1205 })
    sessionStorage.setItem(INSTALLED, text)
    return offered
  },
})

const platform = knob('system')
if (platform) offer('device', { platform, isIos: platform === 'ios' })
offer('device', JSON.parse(sessionStorage.getItem(INSTALLED) ?? '{}'))
