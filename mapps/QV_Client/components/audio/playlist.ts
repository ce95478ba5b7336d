import { ref, shallowRef, watch } from 'vue'
import { listOf } from 'kit/api/responses'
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
  let isAsking = false

  // Audios are kept among the videos.
  const { detail, state, refresh } = useDetail(() =>
    getNewsDetailInfo({ id: wanted, contentType: ContentType.VIDEO }),
  )

  async function loadList() {
    const audio = detail.value
    if (!audio || isAsking) return
    isAsking = true
    const { channelId, channelCode } = audio
    const all = await listOf(getAudioList({ audioId: audio.id, channelId, channelCode }))
    isAsking = false
    if (!all) return

    const list = all.filter(({ data }) => data)
    const place = list.findIndex((entry) => entry.id === id)
    entries.value = place < 0 ? [toEntry(audio), ...list] : list
    current.value = Math.max(place, 0)
    play(entries.value[current.value]!)
  }
  watch(detail, loadList, { once: true })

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
