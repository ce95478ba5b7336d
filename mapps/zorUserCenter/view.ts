/*
 * Registers the pages, then mounts the app; the start page is imported statically because the glob
 * behind `pages` excludes it.
 */
import { createApp } from 'vue'
import PageFrame from 'kit/frame/PageFrame.vue'
import { createPages } from 'kit/pages'
import 'kit/theme.css'
import App from '#App.vue'
import start from '#pages/index/index.vue'
import { HOME, pages } from '#routes'

createPages({
  pages: { ...pages, './pages/index/index.vue': start },
  home: HOME,
  placeholderFrame: PageFrame,
})
createApp(App).mount('#app')
