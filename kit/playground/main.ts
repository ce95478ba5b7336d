import '../theme.css'
import { createApp } from 'vue'
import { createPages } from '../pages'
import PageStack from '../pages/PageStack.vue'

// A small app in which the e2e tests try the kit's pages and components.
createPages({
  pages: import.meta.glob('./pages/*.vue'),
  home: '/pages/home',
})
createApp(PageStack).mount('#app')
