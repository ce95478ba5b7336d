import 'kit/theme.css'
import { createApp } from 'vue'
import AppRoot from 'kit/frame/AppRoot.vue'
import PageFrame from 'kit/frame/PageFrame.vue'
import { createPages } from 'kit/pages'
import { HOME, pages } from '#routes'

createPages({ pages, home: HOME, frame: PageFrame })
createApp(AppRoot).mount('#app')
