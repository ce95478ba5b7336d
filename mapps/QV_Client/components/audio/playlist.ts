import { ref, shallowRef, watch } from 'vue'
import { listOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import type { ArticleDetail, NewsRecord } from '#api/news'
import { useDetail } from '#components/article/detail'
import { ContentType } from '#content'
import { useNewsStore } from '#stores/news'

/** An audio as an entry of a list, for one that its list doesn't hold. */
const toEntry = (audio: ArticleDetail): NewsRecord => ({
  id: audio.id,
  contentType: audio.contentType,
  data: audio,
})

/** An audio, and the list in which it stands. `play` gets each entry whose turn it is. */
export function usePlaylist(id: string, play: (entry: NewsRecord) => void) {
  const { getNewsDetailInfo, getAudioList } = useNewsStore()
  const entries = shallowRef<NewsRecord[]>([])
  const current = ref(0)
  let wanted = id

  // Audios are kept among the videos.
  const { detail, state, refresh } = useDetail(() =>
    getNewsDetailInfo({ id: wanted, contentType: ContentType.VIDEO }),
  )

  const {
    data: loadedList,
    refresh: loadList,
    reload: reloadList,
  } = retryInBackground(
    useLoad(async () => {
      if (!detail.value) return null
      const { id: audioId, channelId, channelCode } = detail.value
      return listOf(getAudioList({ audioId, channelId, channelCode }))
    }),
  )
  watch(detail, reloadList, { once: true })

  function playFirst(records: NewsRecord[] = []) {
    const list = records.filter(({ data }) => data)
    const index = list.findIndex((entry) => entry.id === id)
    entries.value = index < 0 ? [toEntry(detail.value!), ...list] : list
    current.value = Math.max(index, 0)
    play(entries.value[current.value]!)
  }
  watch(loadedList, playFirst, { once: true })

  /** Goes over to another entry. What its list tells of it shows until its own record has come. */
  function select(index: number) {
    const entry = entries.value[index]
    if (!entry || index === current.value) return
    current.value = index
    wanted = entry.id
    detail.value = { ...(entry.data as ArticleDetail), id: entry.id }
    refresh()
    play(entry)
  }

  return { audio: detail, state, load: refresh, entries, current, loadList, select }
}
