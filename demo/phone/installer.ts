import { knob, offer } from './parts/shell'

const INSTALLED = 'demoInstalled'

offer('settings', {
  updateKey:
    'MFkwEwYHKoZIzj0CAQYIKoZIzj0DAQcDQgAEy/DyHKPdGiSxHgu0ZwUvXN1h4mwCXtjZwwfpNy09AOXchfK3FzerTB67a6G6Gem1CIHpxPaeltjroDD7Ovegbw==',
})

// A demonstration package holds nothing but its version. The phone keeps it for as long as its tab is open.
offer('installer', {
  async install(file: Blob) {
    const text = (await file.text()).trim()
    sessionStorage.setItem(INSTALLED, text)
    return JSON.parse(text)
  },
})

const platform = knob('system')
if (platform) offer('device', { platform, isIos: platform === 'ios' })
offer('device', JSON.parse(sessionStorage.getItem(INSTALLED) ?? '{}'))
