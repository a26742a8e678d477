// Entry of the upload page for large videos. It runs in a frame, separately from the app.
import './polyfills'
import { createApp } from 'vue'
import UploadPage from '@/features/works/upload/UploadPage.vue'
import { loadBridge } from '@/features/works/upload/handBack'
import { regainScripts } from './lostScripts'
import './styles/base.css'

regainScripts()
loadBridge()
createApp(UploadPage).mount('#app')
