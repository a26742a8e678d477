import { defineArea } from '../../area'
import { settings } from './settings'

export default defineArea({
  settings,
  hooks: {
    setting: {
      about: 'Changes a platform setting',
      fields: { name: 'app_home_gray_button', value: '1' },
      run: ({ world, data }) => void (world.settings[data.name] = String(data.value ?? '')),
    },
  },
})
