/*
 * Registers the routed pages, with the start page bundled in under its own path, and then mounts
 * the root component.
 */
import 'kit/theme.css'
import { createApp } from 'vue'
import AppRoot from 'kit/app/AppRoot.vue'
import PageFrame from 'kit/frame/PageFrame.vue'
import { createPages } from 'kit/pages'
import start from '#pages/index/index.vue'
import { HOME, pages } from '#routes'

createPages({
  pages: { ...pages, './pages/index/index.vue': start },
  home: HOME,
  placeholderFrame: PageFrame,
})
createApp(AppRoot).mount('#app')
