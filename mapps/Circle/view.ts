import { createApp } from 'vue'
import AppRoot from 'kit/frame/AppRoot.vue'
import PageFrame from 'kit/frame/PageFrame.vue'
import { createPages } from 'kit/pages'
import 'kit/theme.css'
import { edition } from '#edition'
import cloud from '#pages/index/cloud.vue'
import { pages } from '#routes'

const START = './pages/index/cloud.vue'
const start = edition.home === '/pages/index/cloud' && { [START]: cloud }

createPages({ pages: { ...pages, ...start }, home: edition.home, frame: PageFrame })
createApp(AppRoot).mount('#app')
