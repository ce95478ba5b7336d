/*
 * Registers the pages, then mounts the app. The glob leaves the index page out, or it would be a
 * lazy import as well.
 */
import 'kit/theme.css'
import './theme.css'
import { createApp } from 'vue'
import { createPages } from 'kit/pages'
import App from '#App.vue'
import room from '#pages/index/index.vue'

createPages({
  pages: {
    ...import.meta.glob(['./pages/**/*.vue', '!./pages/index/index.vue']),
    './pages/index/index.vue': room, // comes along at once: everybody starts there
  },
  home: '/pages/index/index',
})
createApp(App).mount('#app')
