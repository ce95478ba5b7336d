/*
 * Registers the pages and mounts the app, once `main.ts` has dealt with the debug console.
 */
import 'kit/theme.css'
import { createApp } from 'vue'
import { createPages } from 'kit/pages'
import App from '#App.vue'
import RadioPage from '#components/RadioPage.vue'
import homePage from '#pages/broadcast/pages/index/index.vue'

// Pages from the glob load on first use; the home page is excluded there and imported statically.
createPages({
  pages: {
    ...import.meta.glob(['./pages/**/*.vue', '!./pages/broadcast/pages/index/index.vue']),
    './pages/broadcast/pages/index/index.vue': homePage, // bundled, as most users start there
  },
  home: '/pages/broadcast/pages/index/index',
  placeholderFrame: RadioPage,
})
createApp(App).mount('#app')
