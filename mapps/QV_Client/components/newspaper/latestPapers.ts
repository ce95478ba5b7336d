import { computed, ref, shallowRef, watch } from 'vue'
import { listOf } from 'kit/api/responses'
import { useLoad } from 'kit/loading/useLoad'
import type { PaperHeadline } from '#api/newspaper'
import { useNewspaperStore } from '#stores/newspaper'

/** The latest issue of each paper, and what stands on the front page of the current one. */
export function useLatestPapers() {
  const { getLastPaperPeriod, getPeriodInfo } = useNewspaperStore()
  const { data, state, refresh } = useLoad(() => listOf(getLastPaperPeriod()))
  const papers = computed(() => data.value ?? [])
  /** Place of the current paper in the list. */
  const current = ref(0)
  /** Those of the paper before, until the current one's have arrived. */
  const headlines = shallowRef<PaperHeadline[]>([])
  const frontPages = new Map<number, PaperHeadline[]>()

  async function showFrontPage() {
    const index = current.value
    if (!frontPages.has(index)) await loadFrontPage(index)
    // The reader may have moved on meanwhile.
    if (index === current.value) headlines.value = frontPages.get(index) ?? headlines.value
  }

  async function loadFrontPage(index: number) {
    const paper = papers.value[index]
    if (!paper) return
    const [issue] = await getPeriodInfo(paper.code, paper.periodTime)
    const [frontPage] = issue?.editionList ?? []
    if (frontPage) frontPages.set(index, frontPage.articleList)
  }

  watch([papers, current], showFrontPage)

  return { papers, state, load: refresh, current, headlines }
}
