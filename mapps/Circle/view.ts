import 'kit/theme.css'
import { createApp } from 'vue'
import { createPages } from 'kit/pages'
import App from '#App.vue'
import PageFrame from '#components/frame/PageFrame.vue'
import { edition } from '#edition'
import { pages } from '#routes'

createPages({ pages, home: edition.home, frame: PageFrame })
createApp(App).mount('#app')
