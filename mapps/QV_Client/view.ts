import 'kit/theme.css'
import { createApp } from 'vue'
import { createPages } from 'kit/pages'
import App from '#App.vue'
import BlankPage from '#components/frame/BlankPage.vue'
import home from '#pages/home/index.vue'
import start from '#pages/index/index.vue'
import { unbuiltRoutes } from '#routes'
import { useGlobalStore } from '#stores/global'

const unbuilt = () => import('#components/Unbuilt.vue')

createPages({
  pages: {
    ...Object.fromEntries(unbuiltRoutes.map((route) => [`.${route}.vue`, unbuilt])),
    ...import.meta.glob(['./pages/**/*.vue', '!./pages/{home,index}/index.vue']),
    // These come along at once: most start with what they show.
    './pages/home/index.vue': home,
    './pages/index/index.vue': start,
  },
  home: '/pages/index/index',
  placeholderFrame: BlankPage,
  hasOwnHistory: useGlobalStore().globalInfo.inFrame,
})
createApp(App).mount('#app')
