/*
 * Registers the pages, which load on demand except for the bundled start page, and then mounts the
 * app on it.
 */
import 'kit/theme.css'
import { createApp } from 'vue'
import { createPages } from 'kit/pages'
import App from '#App.vue'
import my from '#pages/integral/my.vue'

createPages({
  pages: {
    ...import.meta.glob(['./pages/**/*.vue', '!./pages/integral/my.vue']),
    './pages/integral/my.vue': my, // bundled, as it is the start page
  },
  home: '/pages/integral/my',
})
createApp(App).mount('#app')
