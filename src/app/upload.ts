// The start of the large-video upload page, which runs in a frame and apart from the app.
import { createApp } from 'vue'
import UploadPage from '@/features/works/upload/UploadPage.vue'
import './styles/base.css'

createApp(UploadPage).mount('#app')
