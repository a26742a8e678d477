import { createPinia } from 'pinia'
import { createApp } from 'vue'
import { registerViews } from '@/platform/page'
import App from './App.vue'
import { launch } from './launch'
import './styles/base.css'

const routes = import.meta.glob('../routes/**/*.vue')
registerViews(Object.fromEntries(Object.entries(routes).map(([file, load]) => [file.slice('../routes'.length, -'.vue'.length), load])))

const app = createApp(App)
app.use(createPinia())
app.config.errorHandler = (error) => reportError(error)
launch()
app.mount('#app')
