import 'kit/theme.css'
import { createApp } from 'vue'
import { createPages } from 'kit/pages'
import App from '#App.vue'
import index from '#pages/index/index.vue'

createPages({
  // The only page comes along at once: fetching it apart would cost another way to the server.
  pages: { './pages/index/index.vue': async () => index },
  home: '/pages/index/index',
})
createApp(App).mount('#app')
