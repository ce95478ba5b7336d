import { computed, ref, watch } from 'vue'
import { flatRecordOf, listOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import type { PaperHeadline } from '#api/newspaper'
import { useNewspaperStore } from '#stores/newspaper'

/** Loads the latest issue of each paper, and the headlines on the front page of the selected one. */
export function useLatestPapers() {
  const { getLastPaperPeriod, getPeriodInfo } = useNewspaperStore()
  const { data, state, refresh } = useLoad(() => listOf(getLastPaperPeriod()))
  const papers = computed(() => data.value ?? [])
  /** Index of the selected paper. */
  const current = ref(0)
  /** Headlines that were loaded, by the index of the paper. */
  const frontPages = new Map<number, PaperHeadline[]>()

  async function loadFrontPage() {
    const index = current.value
    const paper = papers.value[index]
    if (!paper) return null
    const knownHeadlines = frontPages.get(index)
    if (knownHeadlines) return knownHeadlines
    const issue = await flatRecordOf(getPeriodInfo(paper.code, paper.periodTime))
    if (!issue) return issue
    const [frontPage] = issue.editionList ?? []
    if (frontPage) frontPages.set(index, frontPage.articleList)
    return frontPage?.articleList ?? null
  }
  const frontPage = retryInBackground(useLoad(loadFrontPage))
  watch([papers, current], frontPage.reload)

  return {
    papers,
    state,
    load: refresh,
    current,
    /** Headlines of the selected paper. While they load, still contains those of the previous paper. */
    headlines: computed(() => frontPage.data.value ?? []),
    headlinesState: frontPage.state,
    loadHeadlines: frontPage.refresh,
  }
}
