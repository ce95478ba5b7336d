import { computed } from 'vue'
import { listOf } from 'kit/api/responses'
import { retryInBackground } from 'kit/loading/retryInBackground'
import { useLoad } from 'kit/loading/useLoad'
import { batchGetTopicInfo, getTopicRankIndex, type Topic } from '#api/community'
import { useBlockLoad } from '#components/page/blockLoad'

/** What the server knows of chosen topics; whether somebody visited them is the operator's to say. */
async function findChosen(chosen: Topic[]) {
  if (!chosen.length) return []
  const list = await listOf(batchGetTopicInfo(chosen.map(({ id }) => id).join()))
  if (!list) return
  const known = new Map(list.map((topic) => [String(topic.id), topic]))
  return chosen.map((topic) => ({
    ...topic,
    ...known.get(String(topic.id)),
    visitCount: topic.visitCount,
  }))
}

/**
 * Topics of the community.
 *
 * @param chosen nothing for those that are talked of most
 */
export function useTopics(chosen?: Topic[]) {
  const { data, state } = chosen
    ? retryInBackground(useLoad(() => findChosen(chosen))) // without it, the chosen topics are shown
    : useBlockLoad(() => listOf(getTopicRankIndex(1000)))
  return { topics: computed(() => data.value ?? chosen), state }
}
