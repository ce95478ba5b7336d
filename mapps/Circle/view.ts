import { createApp } from 'vue'
import AppRoot from 'kit/frame/AppRoot.vue'
import PageFrame from 'kit/frame/PageFrame.vue'
import { createPages } from 'kit/pages'
import 'kit/theme.css'
import './theme.css'
import { edition } from '#edition'
import cloud from '#pages/index/cloud.vue'
import { pages, START } from '#routes'

const start = edition.home === START && { [`.${START}.vue`]: cloud }

createPages({ pages: { ...pages, ...start }, home: edition.home, frame: PageFrame })
createApp(AppRoot).mount('#app')
