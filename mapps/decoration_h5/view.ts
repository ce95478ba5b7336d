/*
 * Starts the page: the routes are registered first, with the composed page replacing any entry of
 * the same path, and the app is mounted after that.
 */
import { createApp } from 'vue'
import PageFrame from 'kit/frame/PageFrame.vue'
import { createPages } from 'kit/pages'
import 'kit/theme.css'
import composed from '#pages/index/index.vue'
import { HOME, pages } from '#routes'
import App from './App.vue'

createPages({
  pages: { ...pages, './pages/index/index.vue': composed },
  home: HOME,
  placeholderFrame: PageFrame,
})
createApp(App).mount('#app')
