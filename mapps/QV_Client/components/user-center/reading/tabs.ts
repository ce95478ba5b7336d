import { shallowRef } from 'vue'
import { isPvtrSite } from '#stores/editionChecks'

/** What newsrooms publish, and what media accounts do, which some editions leave out. */
export function useSourceTabs() {
  const tabs = shallowRef(['资讯'])
  void isPvtrSite().then((isPvtr) => {
    if (!isPvtr) tabs.value = ['资讯', '自媒体']
  })
  return tabs
}
