/*
 * Registers the pages and mounts the app.
 */
import { createApp } from 'vue'
import AppRoot from 'kit/app/AppRoot.vue'
import PageFrame from 'kit/frame/PageFrame.vue'
import { createPages } from 'kit/pages'
import 'kit/theme.css'
import './theme.css'
import cloud from '#pages/index/cloud.vue'
import { pages } from '#routes'
import { START } from '#startPage'
import { variant } from '#variant'

/**
 * `routes.ts` leaves this page out of its glob, so it's added under the same form of key,
 * "./pages/index/cloud.vue"; spreading `false` adds nothing.
 */
const start = variant.home === START && { [`.${START}.vue`]: cloud }

createPages({ pages: { ...pages, ...start }, home: variant.home, placeholderFrame: PageFrame })
createApp(AppRoot).mount('#app')
