import { computed } from 'vue'
import { useLoad } from 'kit/load'
import { isDone } from '#api/answer'
import { batchGetTopicInfo, getTopicRankIndex, type Topic } from '#api/city'

async function findRanked() {
  const [answer] = await getTopicRankIndex(1000)
  return isDone(answer) ? (answer.list ?? []) : undefined
}

/** What the server knows of chosen topics; whether somebody visited them is the operator's to say. */
async function findChosen(chosen: Topic[]) {
  if (!chosen.length) return []
  const [answer] = await batchGetTopicInfo(chosen.map(({ id }) => id).join())
  if (!isDone(answer)) return
  const known = new Map(answer.list?.map((topic) => [String(topic.id), topic]))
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
  const { data, state } = useLoad(() => (chosen ? findChosen(chosen) : findRanked()))
  return { topics: computed(() => data.value ?? chosen), state }
}
