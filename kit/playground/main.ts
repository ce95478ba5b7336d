import '../theme.css'
import { createApp } from 'vue'
import { createPages } from '../pages'
import PageStack from '../pages/PageStack.vue'

// A small app of the kit's own, in which the journeys try its frame and widgets.
createPages({
  pages: import.meta.glob('./pages/*.vue'),
  home: '/pages/home',
})
createApp(PageStack).mount('#app')
