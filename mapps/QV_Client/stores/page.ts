import { reactive } from 'vue'
import { defineStore } from '#stores/defineStore'

/** What stands beside and below the pages of this window. */
export const usePageStore = defineStore('page', () => {
  const pageInfo = reactive({
    /** Route that the second column of a wide window shows; "" leaves it empty. */
    subFrameUrl: '',
    /** Marks the bottom tab whose key contains it. */
    activeTabBar: 'home',
  })

  return {
    pageInfo,
    setSubFrameUrl: (route: string) => {
      pageInfo.subFrameUrl = route
    },
    setActiveTabBar: (key: string) => {
      pageInfo.activeTabBar = key
    },
  }
})
