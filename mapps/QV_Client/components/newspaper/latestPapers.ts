import { ref, shallowRef, watch } from 'vue'
import type { PaperHeadline, PaperPeriod } from '#api/newspaper'
import { useNewspaperStore } from '#stores/newspaper'

/** The latest issue of each paper, and what stands on the front page of the current one. */
export function useLatestPapers() {
  const { getLastPaperPeriod, getPeriodInfo } = useNewspaperStore()
  const papers = shallowRef<PaperPeriod[]>([])
  const state = ref<'loading' | 'ready' | 'empty' | 'failed'>('loading')
  /** Place of the current paper in the list. */
  const current = ref(0)
  /** Those of the paper before, until the current one's have arrived. */
  const headlines = shallowRef<PaperHeadline[]>([])
  const frontPages = new Map<number, PaperHeadline[]>()

  async function load() {
    state.value = 'loading'
    const [answer] = await getLastPaperPeriod()
    papers.value = answer?.list ?? []
    state.value = papers.value.length ? 'ready' : answer?.list ? 'empty' : 'failed'
    if (papers.value.length) showFrontPage(current.value)
  }

  async function showFrontPage(index: number) {
    if (!frontPages.has(index)) await loadFrontPage(index)
    // The reader may have moved on meanwhile.
    if (index === current.value) headlines.value = frontPages.get(index) ?? headlines.value
  }

  async function loadFrontPage(index: number) {
    const { code, periodTime } = papers.value[index]!
    const [issue] = await getPeriodInfo(code, periodTime)
    const [frontPage] = issue?.editionList ?? []
    if (frontPage) frontPages.set(index, frontPage.articleList)
  }

  load()
  watch(current, showFrontPage)

  return { papers, state, load, current, headlines }
}
