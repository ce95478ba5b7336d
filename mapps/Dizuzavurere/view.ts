/*
 * Registers the pages and mounts the app. The home page is imported statically and replaces an
 * entry of `pages` with the same key.
 */
import 'kit/theme.css'
import { createApp } from 'vue'
import AppRoot from 'kit/app/AppRoot.vue'
import PageFrame from 'kit/frame/PageFrame.vue'
import { createPages } from 'kit/pages'
import home from '#pages/home.vue'
import { HOME, pages } from '#routes'

createPages({ pages: { ...pages, './home.vue': home }, home: HOME, placeholderFrame: PageFrame })
createApp(AppRoot).mount('#app')
